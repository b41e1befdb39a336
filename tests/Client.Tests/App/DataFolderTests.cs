namespace Client.Tests.App;

using Desktop;
using Engine;
using Microsoft.Data.Sqlite;

public sealed class DataFolderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("data-").FullName;

    public void Dispose()
    {
        Files.Use(null);
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("")]
    // Starts that were killed at once, or refused.
    [InlineData(".probe-81")]
    [InlineData("data/")]
    [InlineData("data/ server/ cache/.probe-81 links")]
    [InlineData("clock")]
    // Players have deleted or lost the rest, or keep other things there as well.
    [InlineData("cache/ab/bundle cache/lmc/ errors.log errors.old.log pictures/Shared/room.png")]
    [InlineData("data/ server/pictures/ cache/")]
    [InlineData("server/world.copy.db notes.txt")]
    [InlineData("server/world.db.damaged-20261230-102535510 notes.txt")]
    [InlineData("data/prefs.copy.json notes.txt")]
    public void The_game_takes_each_folder_that_it_may_have_left(string content)
    {
        Fill(content);

        DataFolder.Use(folder);
    }

    [Theory]
    [InlineData("notes.txt")]
    [InlineData("links")]
    [InlineData("cache/raw/photo.png pictures/")]
    [InlineData("data/notes.txt")]
    [InlineData("data/prefs.json data/notifications.json src/")]
    [InlineData("data/2026/notes.txt")]
    [InlineData("server/world.js server/pictures/")]
    [InlineData("data/ server/ cache/ src/")]
    public void Somebody_elses_folder_is_refused_and_stays_as_it_was(string content)
    {
        Fill(content);
        var before = List();

        var refusal = Assert.Throws<StartException>(() => DataFolder.Use(folder));

        Assert.Contains(folder, refusal.Message);
        Assert.Equal(before, List());
    }

    [Theory]
    [InlineData(1, "page_size=4096")]
    [InlineData(1, "page_size=65536")]
    [InlineData(200, "page_size=4096")]
    [InlineData(1, "page_size=1024")]
    // Still running, or crashed: the tables haven't reached the file yet.
    [InlineData(1, "journal_mode=WAL")]
    public void Another_programs_database_is_refused_although_it_has_the_worlds_name(int tables, string setting)
    {
        Fill("data/ server/");
        using var database = new SqliteConnection($"Data Source={folder}/server/world.db;Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = $"PRAGMA {setting}; BEGIN;"
            + string.Concat(Enumerable.Range(0, tables).Select(i => $"CREATE TABLE documents{i} (name TEXT);")) + "COMMIT";
        command.ExecuteNonQuery();

        Assert.Throws<StartException>(() => DataFolder.Use(folder));
    }

    [Theory]
    [InlineData("once upon a time")]
    [InlineData("\0\u0001\u0002 a game's map \0\0")]
    public void Another_kind_of_file_is_refused_although_it_has_the_worlds_name(string content)
    {
        Fill("server/world.db");
        File.WriteAllText($"{folder}/server/world.db", content);

        Assert.Throws<StartException>(() => DataFolder.Use(folder));
    }

    [Fact]
    public void A_first_start_that_was_killed_while_it_made_the_world_leaves_a_folder_that_opens()
    {
        Fill("data/ cache/ server/");
        File.WriteAllBytes($"{folder}/server/world.db", new byte[4096]);
        File.WriteAllBytes($"{folder}/server/world.db-wal", new byte[56]);

        DataFolder.Use(folder);
    }

    [Fact]
    public void A_deleted_world_takes_only_its_own_files_along()
    {
        Fill("server/notes.txt server/world.db.bak server/world.db.damaged-20261230-102535510 server/world2.db server/pictures/cafe.jpg");
        var before = List();
        Fill("server/world.db server/world.db-wal server/world.copy.db server/world.copy.db.next");

        DataFolder.DeleteWorld($"{folder}/server");

        Assert.Equal(before, List());
    }

    /// <summary>Makes files, and folders where a name ends with a slash. Only a world has content.</summary>
    void Fill(string names)
    {
        foreach (var name in names.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var path = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var content = name.Contains("world.") ? "CREATE TABLE documents (type TEXT, owner INTEGER, id TEXT, json TEXT" : "";
            if (!name.EndsWith('/')) File.WriteAllText(path, content);
        }
    }

    string[] List() =>
    [
        .. new DirectoryInfo(folder).EnumerateFileSystemInfos("*", SearchOption.AllDirectories)
            .Select(entry => $"{entry} {entry.UnixFileMode}").Order(),
    ];
}
