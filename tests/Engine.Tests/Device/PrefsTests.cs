/*
 * Checks that saved preferences survive damage, locked files and a killed process. Prefs.Save
 * keeps prefs.json and prefs.copy.json in the data folder, and the tests spoil, delete or lock
 * either of them. Calling Files.Use again makes Prefs forget what it holds in memory and read the
 * files anew, which stands for a restart. The last test runs this assembly as a separate process
 * that calls SaveForever, and kills it at varying moments.
 */
using System.Diagnostics;

namespace Engine.Tests.Device;

public sealed class PrefsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("prefs-").FullName;

    public PrefsTests() => Files.Use(folder);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Only_saved_values_outlive_the_program()
    {
        Prefs.Set("name", "ねこ\n\"😊\"");
        Prefs.Set("old", "1");
        Prefs.Save();
        Prefs.Delete("old");
        Prefs.Save();
        // Set but not saved, so it must be gone after the restart, whereas the deletion above was
        // saved and holds.
        Prefs.Set("late", "1");

        Files.Use(folder);

        Assert.Equal("ねこ\n\"😊\"", Prefs.Get("name"));
        Assert.False(Prefs.Has("old"));
        Assert.Equal("none", Prefs.Get("late", "none"));
    }

    [Theory]
    [InlineData("prefs.json", "secret", "secres")]
    [InlineData("prefs.json", "{", "")]
    [InlineData("prefs.json", null, null)]
    [InlineData("prefs.copy.json", "secret", "secres")]
    [InlineData("prefs.copy.json", null, null)]
    public void Damage_to_one_file_costs_nothing_and_heals_before_the_other_is_hit(string file, string? text, string? becomes)
    {
        Prefs.Set("key", "secret");
        Prefs.Save();
        string path = Path.Combine(Files.Data, file);
        if (text is null) File.Delete(path);
        else File.WriteAllText(path, File.ReadAllText(path).Replace(text, becomes));

        Files.Use(folder);
        Assert.Equal("secret", Prefs.Get("key"));
        // Damage is reported as restored when the main file was hit; a spoiled copy is mended
        // without such a report.
        Assert.Equal(file == "prefs.json", Prefs.Damage is { Restored: true });

        // With the other file gone, the value can come just from the one that was damaged, so
        // reading must have mended it.
        File.Delete(Path.Combine(Files.Data, file == "prefs.json" ? "prefs.copy.json" : "prefs.json"));
        Files.Use(folder);
        Assert.Equal("secret", Prefs.Get("key"));
    }

    [Theory]
    [InlineData("prefs.json")]
    [InlineData("prefs.copy.json")]
    public void A_file_that_cant_be_read_at_all_costs_nothing_while_the_other_is_whole(string file)
    {
        Prefs.Set("key", "secret");
        Prefs.Save();

        using (Lock(file))
        {
            Files.Use(folder);
            Assert.Equal("secret", Prefs.Get("key"));
        }

        Files.Use(folder);
        // A file that was locked for a while is not a damaged one, and must not be treated as such
        // once it can be read.
        Assert.Null(Prefs.Damage);
        Assert.Equal("secret", Prefs.Get("key"));
    }

    [Fact]
    public void Nothing_is_lost_while_neither_file_can_be_read()
    {
        Prefs.Set("key", "secret");
        Prefs.Save();

        using (Lock("prefs.json"))
        using (Lock("prefs.copy.json"))
        {
            Files.Use(folder);
            // Pointing Files at the folder doesn't fail; the first read does. Empty preferences
            // instead of an exception would risk being saved over the real ones.
            Assert.Throws<IOException>(() => Prefs.Get("key"));
        }

        // Works without another Files.Use, so the failed read must not have been remembered as a
        // result.
        Assert.Equal("secret", Prefs.Get("key"));
    }

    [Fact]
    public void A_damaged_copy_still_helps_where_a_power_cut_has_left_an_empty_file()
    {
        Prefs.Set("first", "1");
        Prefs.Set("second", "2");
        Prefs.Save();
        string copy = Path.Combine(Files.Data, "prefs.copy.json");
        // The null character spoils the second key, so the one entry that can still be saved from
        // the copy is the first.
        File.WriteAllText(copy, File.ReadAllText(copy).Replace("second\":", "sec\0nd:"));
        File.WriteAllText(Path.Combine(Files.Data, "prefs.json"), "");

        Files.Use(folder);
        Assert.Equal(["first"], Prefs.Keys);
    }

    [Fact]
    public void Without_its_copy_a_damaged_file_is_kept_aside_and_loses_only_what_was_hit()
    {
        string path = Path.Combine(Files.Data, "prefs.json");
        foreach (string name in (string[])["first", "second", "third"]) Prefs.Set(name, "ねこ");
        Prefs.Save();
        string damaged = File.ReadAllText(path).Replace("second\":", "sec\0nd:");
        File.WriteAllText(path, damaged);
        File.Delete(Path.Combine(Files.Data, "prefs.copy.json"));
        var reports = new List<string>();
        Log.Written += reports.Add;

        // The second start must find everything mended: it adds neither a report nor another file
        // set aside.
        for (int start = 0; start < 2; start++)
        {
            Files.Use(folder);
            Assert.Equal(("ねこ", "", "ねこ"), (Prefs.Get("first"), Prefs.Get("second"), Prefs.Get("third")));
        }

        Log.Written -= reports.Add;
        Assert.Single(reports);
        string aside = Assert.Single(Directory.GetFiles(Files.Data, "*.damaged-*"));
        // The file set aside holds the damaged text unchanged, so nothing in it is lost by the
        // mending.
        Assert.Equal(damaged, File.ReadAllText(aside));
    }

    [Fact]
    public void A_process_killed_amid_saves_leaves_the_old_or_the_new_file()
    {
        // Four workers with a folder each make 25 runs, so a hundred kills in all without sharing
        // files.
        Parallel.For(0, 4, worker =>
        {
            string own = Path.Combine(folder, worker.ToString());
            for (int run = 0; run < 25; run++)
            {
                int promised = KillWhileSaving(own, run);
                var saved = Json.Read<Dictionary<string, string>>(File.ReadAllText(Path.Combine(own, "data", "prefs.json")))!;
                int round = int.Parse(saved["round"]);

                // A round is printed after its save, so the last one printed must be in the file.
                // The kill may also fall between the next save and its line, hence one more is
                // allowed.
                Assert.InRange(round, promised, promised + 1);
                // The text must belong to the round beside it, or the file would mix two saves.
                Assert.Equal(Filling(round), saved["filling"]);
            }
        });
    }

    /// <summary>
    /// Body of the process that gets killed; it never returns. It goes on from the round saved in
    /// the folder, so the count grows from one run to the next.
    /// </summary>
    internal static void SaveForever(string folder)
    {
        Files.Use(folder);
        for (int round = int.Parse(Prefs.Get("round", "0")) + 1; ; round++)
        {
            Prefs.Set("round", round.ToString());
            Prefs.Set("filling", Filling(round));
            Prefs.Save();
            // Printed after Save has returned, as the promise that this round is in the file.
            Console.WriteLine(round);
        }
    }

    /// <summary>
    /// Keeps others from opening the file until the returned stream is disposed.
    /// </summary>
    static FileStream Lock(string file) => new(Path.Combine(Files.Data, file), FileMode.Open, FileAccess.Read, FileShare.None);

    /// <summary>
    /// Neighbouring rounds get different letters: 26 gives "a" and 27 gives "b". The length makes a
    /// save take longer, so a kill is likelier to fall within it.
    /// </summary>
    static string Filling(int round) => new((char)('a' + round % 26), 200_000);

    static int KillWhileSaving(string folder, int run)
    {
        var start =
            new ProcessStartInfo("dotnet", [typeof(PrefsTests).Assembly.Location, "save", folder]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        // Waits for the first line, so at least one save is complete before the kill.
        int promised = int.Parse(process.StandardOutput.ReadLine()!);
        // Waits 0 to 9 ms depending on the run, to spread the kills over different moments of a
        // save.
        Thread.Sleep(run % 10);
        process.Kill();
        while (int.TryParse(process.StandardOutput.ReadLine(), out int round)) promised = round;
        // By now the lines left in the pipe have been read too; without them the promise would be
        // too low and the check on the round would fail.
        return promised;
    }
}
