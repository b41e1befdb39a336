namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Varnel.Ostrel.Proto.Loginbonus;
using Varnel.Ostrel.Proto.Master;

/// <summary>The built content as far as the server needs to know it. What isn't there is empty.</summary>
public sealed class Content
{
    static readonly string[] tableNames =
    [
        "ClientItemMstReply", "ItemObtainRouteDataReply", "ItemThemeDataReply", "QuestMstReply", "StoryMasterReply", "EventSkinMasterReply",
        "PersonalityMasterList", "TreeMasterList", "TipsMasterList", "MemoriesPhotoMaster",
    ];

    readonly Lazy<Dictionary<string, ClientItemMst>> items, sets;
    readonly Lazy<IReadOnlyList<MasterLogboInfo>> boards;
    readonly Lazy<IReadOnlyList<TreeMasterItem>> trees;
    readonly Lazy<Dictionary<string, string>> pictures;

    /// <param name="folder">The built content.</param>
    /// <param name="rules">The file of the rules, whose settings are a table too.</param>
    /// <param name="settings">Reads them; not before a client asks, since that takes longer than the server's start.</param>
    public Content(string folder, string rules, Func<ClientSettingMstReplyV2> settings)
    {
        Tables =
        [
            .. tableNames.Select(name => Read(name, PathOf(folder, name))),
            new MasterTable(nameof(ClientSettingMstReplyV2), File.ReadAllBytes(rules), () => settings().ToByteString()),
        ];
        Checksum = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(Tables.Select(table => table.Checksum))))[..16]);
        items = new(() => Table(ClientItemMstReply.Parser).ItemList.ToDictionary(item => item.Id));
        trees = new(() => Table(TreeMasterList.Parser).List);
        boards = new(() => MasterLogboInfoReply.Parser.ParseFrom(Read(nameof(MasterLogboInfoReply), PathOf(folder, nameof(MasterLogboInfoReply))).Data).MstLogbo);
        pictures = new(() => File.Exists(Path.Combine(folder, "art", "names"))
            ? File.ReadLines(Path.Combine(folder, "art", "names")).Select(line => line.Split('\t')).ToDictionary(pair => pair[0], pair => "art/" + pair[1])
            : []);
        sets = new(() => Items.Values.SelectMany(set => set.SetItemIds, (set, part) => (set, part)).ToDictionary(pair => pair.part, pair => pair.set));
    }

    /// <summary>The master tables that clients keep.</summary>
    public IReadOnlyList<MasterTable> Tables { get; }

    /// <summary>One hash over all tables.</summary>
    public string Checksum { get; }

    public IReadOnlyDictionary<string, ClientItemMst> Items => items.Value;

    /// <summary>Each tree with its fruit and its badge.</summary>
    public IReadOnlyList<TreeMasterItem> Trees => trees.Value;

    /// <summary>The boards that are stamped each day. Clients get them with their stamps.</summary>
    public IReadOnlyList<MasterLogboInfo> Boards => boards.Value;

    /// <summary>Where a picture of the content is served; any other stays as it is.</summary>
    public string PictureOf(string source) => pictures.Value.GetValueOrDefault(source, source);

    /// <summary>The set that a hair part belongs to; any other item itself.</summary>
    public ClientItemMst SetOf(ClientItemMst item) => sets.Value.GetValueOrDefault(item.Id, item);

    public T Table<T>(MessageParser<T> parser) where T : IMessage<T>, new() =>
        parser.ParseFrom(Tables.Single(table => table.Name == typeof(T).Name).Data);

    static string PathOf(string folder, string table) => Path.Combine(folder, "master", table + ".pb");

    static MasterTable Read(string name, string path)
    {
        var file = File.Exists(path) ? File.ReadAllBytes(path) : [];
        return new MasterTable(name, file, () => UnsafeByteOperations.UnsafeWrap(file));
    }
}
