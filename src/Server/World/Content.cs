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

    public Content(string folder, ClientSettingMstReplyV2 settings)
    {
        Tables =
        [
            .. TableNames.Select(name => new MasterTable(name, Read(Path.Combine(folder, "master", name + ".pb")))),
            new MasterTable(nameof(ClientSettingMstReplyV2), settings.ToByteString()),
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

    static ByteString Read(string path) => File.Exists(path) ? UnsafeByteOperations.UnsafeWrap(File.ReadAllBytes(path)) : ByteString.Empty;
}
