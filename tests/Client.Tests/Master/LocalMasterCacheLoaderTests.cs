/*
 * Checks how master tables are cached as files named by key, version hash and end date. Save and
 * Load open a new loader each time, so a test sees what is on disk and nothing remembered in
 * memory. Names lists the folder in order, which shows leftovers and replaced entries as well.
 */
namespace Client.Tests.Master;

using System.Security;
using Corvel;
using Varnel.Ostrel.Master;

public sealed class LocalMasterCacheLoaderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("cache-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    LocalMasterCacheLoader Open() => new(folder, new SecureString().Set("password"));

    string Names => string.Join(' ', Directory.GetFiles(folder).Select(Path.GetFileName).Order());

    void Save(long hash, long date, string text) =>
        Open().SaveData("key", hash, date, stream => stream.Write(System.Text.Encoding.UTF8.GetBytes(text)));

    (string? Text, long Date) Load(long hash, long date) =>
        (Open().TryGetCacheData("key", hash, date, stream => new StreamReader(stream).ReadToEnd(), out var text, out var end) ? text : null,
            end);

    [Fact]
    public void An_entry_holds_for_its_version_until_its_date()
    {
        Save(1, 5, "text");

        Assert.Equal(("text", 5), Load(1, 5));
        // The entry ends at 5, so a request for 5 still finds it and one for 6 does not. A miss
        // gives the date 0 and leaves the file in place.
        Assert.Equal((null, 0), Load(1, 6));
        Assert.Equal((null, 0), Load(2, 0));
        Assert.Equal("key.1.5", Names);
    }

    [Fact]
    public void A_failed_write_leaves_the_old_entry()
    {
        Save(0, 0, "old");

        // The write breaks off after "half" has gone into the stream; the old entry must stay
        // readable and whole.
        Assert.Throws<IOException>(() => Open().SaveData("key", 0, 1, stream =>
        {
            stream.Write("half"u8.ToArray());
            throw new IOException("full");
        }));

        Assert.Equal(("old", 0), Load(0, 0));
        Save(0, 7, "new");
        Assert.Equal(("new", 7), Load(0, 0));
        Assert.Equal("key.0.7", Names);
    }

    [Fact]
    public void Leftovers_are_swept_at_the_start_and_the_latest_entry_counts()
    {
        foreach (var name in (string[])["key_tmp", "key", "key.0.0.1", "other.1.2", "key.0.3"])
            File.WriteAllText(Path.Combine(folder, name), "");
        // 20 is later than 3 as a number, though not in the order of text. The file is empty, yet
        // it counts as found with "" and not as a miss.
        File.WriteAllBytes(Path.Combine(folder, "key.0.20"), []);

        Assert.Equal(("", 20), Load(0, 0));
        // The unfinished file and the names that don't have exactly a key, hash and date are gone.
        // An older valid entry and that of another key stay.
        Assert.Equal("key.0.20 key.0.3 other.1.2", Names);
    }
}
