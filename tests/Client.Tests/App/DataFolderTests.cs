/*
 * Checks which folders DataFolder accepts as the game's own and what it deletes from them. Each
 * test gets a fresh temporary folder, which Fill stocks with empty files and List describes before
 * and after the call.
 */
namespace Client.Tests.App;

using Desktop;
using Engine;

public sealed class DataFolderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("data-").FullName;

    public void Dispose()
    {
        // Use changes state that outlasts the test, so it is reset before the folder goes.
        Files.Use(null);
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("")]
    // A first start that was killed.
    [InlineData(".probe-81 links data/ cache/ab/ server/world.db-wal")]
    // Players have deleted the rest.
    [InlineData("data/notifications.json")]
    [InlineData("clock errors.log errors.old.log pictures/Shared/room.png")]
    // Players keep other things there as well.
    [InlineData("server/world.db notes.txt")]
    [InlineData("server/world.copy.db notes.txt")]
    public void The_game_takes_each_folder_that_it_may_have_left(string content)
    {
        // Passing means that Use doesn't throw.
        Fill(content);

        DataFolder.Use(folder);
    }

    [Theory]
    [InlineData("notes.txt")]
    [InlineData("data/prefs.json cache/ pictures/ server/world.js src/")]
    public void Somebody_elses_folder_is_refused_and_stays_as_it_was(string content)
    {
        Fill(content);
        // Taken before the call, so that anything added, removed or given another mode shows up.
        var before = List();

        var refusal = Assert.Throws<StartException>(() => DataFolder.Use(folder));

        Assert.Contains(folder, refusal.Message);
        Assert.Equal(before, List());
    }

    [Fact]
    public void A_deleted_world_takes_only_its_own_files_along()
    {
        // Names close to the world's, which must survive. The list is taken before the world's
        // four files are added, so equality afterwards proves both that those are gone and that
        // these remain.
        Fill("server/notes.txt server/world.db.bak server/world.db.damaged-20261230-102535510 server/world2.db server/pictures/cafe.jpg");
        var before = List();
        Fill("server/world.db server/world.db-wal server/world.copy.db server/world.copy.db.next");

        DataFolder.DeleteWorld($"{folder}/server");

        Assert.Equal(before, List());
    }

    /// <summary>Makes empty files, and folders where a name ends with a slash.</summary>
    void Fill(string names)
    {
        foreach (var name in names.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // A trailing slash makes GetDirectoryName return the folder itself: "data/" creates
            // data, while "server/world.db" creates just server.
            var path = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (!name.EndsWith('/')) File.WriteAllText(path, "");
        }
    }

    /// <summary>
    /// Sorted, since the file system promises no order.
    /// </summary>
    string[] List() =>
    [
        .. new DirectoryInfo(folder).EnumerateFileSystemInfos("*", SearchOption.AllDirectories)
            .Select(entry => $"{entry} {entry.UnixFileMode}").Order(),
    ];
}
