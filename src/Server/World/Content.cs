namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Varnel.Ostrel.Proto.Master;

/// <summary>The built content as far as the server needs to know it. What isn't there is empty.</summary>
public sealed class Content
{
    static readonly string[] TableNames =
    [
        "ClientItemMstReply", "ItemObtainRouteDataReply", "ItemThemeDataReply", "QuestMstReply", "StoryMasterReply", "EventSkinMasterReply",
        "PersonalityMasterList", "TreeMasterList", "TipsMasterList", "MemoriesPhotoMaster",
    ];

    readonly Lazy<Dictionary<string, ClientItemMst>> items, sets;

    /// <param name="folder">The built content.</param>
    /// <param name="rules">The file of the rules, whose settings are a table too.</param>
    /// <param name="settings">Reads them; not before a client asks, since that takes longer than the server's start.</param>
    public Content(string folder, string rules, Func<ClientSettingMstReplyV2> settings)
    {
        Tables =
        [
            .. TableNames.Select(name => Read(name, Path.Combine(folder, "master", name + ".pb"))),
            new MasterTable(nameof(ClientSettingMstReplyV2), File.ReadAllBytes(rules), () => settings().ToByteString()),
        ];
        Checksum = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(Tables.Select(table => table.Checksum))))[..16]);
        items = new(() => Table(ClientItemMstReply.Parser).ItemList.ToDictionary(item => item.Id));
        sets = new(() => Items.Values.SelectMany(set => set.SetItemIds, (set, part) => (set, part)).ToDictionary(pair => pair.part, pair => pair.set));
    }

    /// <summary>The master tables that clients keep.</summary>
    public IReadOnlyList<MasterTable> Tables { get; }

    /// <summary>One hash over all tables.</summary>
    public string Checksum { get; }

    public IReadOnlyDictionary<string, ClientItemMst> Items => items.Value;

    /// <summary>The set that a hair part belongs to; any other item itself.</summary>
    public ClientItemMst SetOf(ClientItemMst item) => sets.Value.GetValueOrDefault(item.Id, item);

    public T Table<T>(MessageParser<T> parser) where T : IMessage<T>, new() =>
        parser.ParseFrom(Tables.Single(table => table.Name == typeof(T).Name).Data);

    static MasterTable Read(string name, string path)
    {
        var file = File.Exists(path) ? File.ReadAllBytes(path) : [];
        return new MasterTable(name, file, () => UnsafeByteOperations.UnsafeWrap(file));
    }
}
