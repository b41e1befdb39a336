namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

/// <summary>The built content as far as the server needs to know it. What isn't there is empty.</summary>
public sealed class Content
{
    static readonly string[] TableNames =
    [
        "ClientItemMstReply", "ItemObtainRouteDataReply", "ItemThemeDataReply", "QuestMstReply", "StoryMasterReply", "EventSkinMasterReply",
        "PersonalityMasterList", "TreeMasterList", "TipsMasterList", "MemoriesPhotoMaster",
    ];

    public Content(string folder)
    {
        Tables = [.. TableNames.Select(name => new MasterTable(name, Read(Path.Combine(folder, "master", name + ".pb"))))];
        Checksum = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(Tables.Select(table => table.Checksum))))[..16]);
    }

    public IReadOnlyList<MasterTable> Tables { get; }

    /// <summary>One hash over all tables.</summary>
    public string Checksum { get; }

    static ByteString Read(string path) => File.Exists(path) ? UnsafeByteOperations.UnsafeWrap(File.ReadAllBytes(path)) : ByteString.Empty;
}
