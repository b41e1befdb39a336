/*
 * Guards the stored data of players against changes to the document classes. Each packed save is
 * unpacked to a temporary folder and opened as a Store; its documents are read into today's
 * classes, written again and compared with the old text. Whatever is missing or different is
 * gathered as a path and fails the test unless it is listed in dropped.
 */
namespace Varnel.Ostrel.Server.Tests.World;

using System.Formats.Tar;
using System.IO.Compression;
using System.Text.Json.Nodes;
using Varnel.Ostrel.Server.World;

/// <summary>The saves of earlier releases, whose players go on with this one.</summary>
public sealed class SavesTests
{
    /// <summary>What players may lose, such as "Growth.SpentEnergy".</summary>
    static readonly HashSet<string> dropped = [];

    static readonly string folder = Path.Combine(TestContent.Built, "..", "tests", "Saves");

    /// <summary>
    /// Each archive becomes a case of its own, so a new save is covered as soon as it lies in the
    /// folder.
    /// </summary>
    public static TheoryData<string> Saves => [.. Directory.GetFiles(folder, "*.tar.gz").Select(file => Path.GetFileName(file))];

    [Theory]
    [MemberData(nameof(Saves))]
    public void All_that_a_save_holds_can_be_read(string save)
    {
        var data = Directory.CreateTempSubdirectory("save-").FullName;
        using (var packed = new GZipStream(File.OpenRead(Path.Combine(folder, save)), CompressionMode.Decompress))
            TarFile.ExtractToDirectory(packed, data, overwriteFiles: false);

        var lost = new SortedSet<string>();
        // The store must be closed before the folder is deleted below.
        using (var store = new Store(Path.Combine(data, "server", "world.db"), _ => { }))
        {
            Assert.Null(store.Damage);
            foreach (var type in store.Types)
                foreach (var (_, _, json) in store.Read(type, owner: null))
                    lost.UnionWith(Lost(type, JsonNode.Parse(json), Reread(type, json)));
        }
        Directory.Delete(data, recursive: true);

        lost.ExceptWith(dropped);
        Assert.True(lost.Count == 0, $"""
            Players who go on with the save {save} would lose this:
              {string.Join("\n  ", lost)}
            If something was renamed, put [Stored("OldName")] above it. If they may lose it, add it to "dropped" in this test.
            """);
    }

    /// <summary>
    /// Null stands for a document or agenda entry that no class knows any more; Lost then reports
    /// the type's name as a whole.
    /// </summary>
    static JsonNode? Reread(string type, string json)
    {
        if (StoredTypes<Document>.Find(type) is not { } known) return null;

        var document = DocumentJson.Read(json, known);
        return document is Appointment { Entry: UnknownEntry } ? null : JsonNode.Parse(DocumentJson.Write(document));
    }

    /// <summary>
    /// Walks the old members, so members that are new today don't count. A member that was null and
    /// is now absent is no loss either. Array elements share their array's path, and arrays of
    /// different length are reported as one. For example, {"A":1,"B":2} reread as {"A":1,"C":0}
    /// gives just "Growth.B" when the path is "Growth".
    /// </summary>
    static IEnumerable<string> Lost(string path, JsonNode? old, JsonNode? now) => (old, now) switch
    {
        (JsonObject before, JsonObject after) => before.SelectMany(member => Lost($"{path}.{member.Key}", member.Value, after[member.Key])),
        (JsonArray before, JsonArray after) when before.Count == after.Count =>
            before.Zip(after).SelectMany(pair => Lost(path, pair.First, pair.Second)),
        _ => JsonNode.DeepEquals(old, now) ? [] : [path],
    };
}
