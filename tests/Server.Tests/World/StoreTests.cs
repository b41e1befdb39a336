/*
 * Puts the store under stress: killed processes, damaged or missing files, a full disk, and a
 * second server on the same data. The world lives in world.db with a second copy in world.copy.db,
 * and most tests stop the server, tamper with one or both, start it again and compare the
 * accounts. Others use Store directly, where a Change carries the old and the new text of a
 * document. Stores and servers have to be closed before their files are touched.
 */
namespace Varnel.Ostrel.Server.Tests.World;

using System.Diagnostics;
using System.Text;
using Grpc.Core;
using Grpc.Net.Client;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

public sealed class StoreTests
{
    [Fact]
    public async Task A_server_killed_while_it_writes_keeps_all_that_it_has_answered()
    {
        await using var world = await TestWorld.StartAsync();
        await world.StopServerAsync();
        var answered = new List<string>();

        // The same data goes through three kills, so each new process also has to open what the
        // last one left behind.
        for (var kill = 0; kill < 3; kill++)
        {
            // Runs this test assembly as a program that serves the given data folder. The first
            // line it prints is its address.
            using var process = Process.Start(new ProcessStartInfo("dotnet", [typeof(StoreTests).Assembly.Location, world.Options.Data])
            {
                RedirectStandardOutput = true,
            })!;
            using var channel = GrpcChannel.ForAddress($"http://{await process.StandardOutput.ReadLineAsync()}");
            var account = new Account.AccountClient(channel);
            var enough = answered.Count + 50;
            try
            {
                while (true)
                {
                    var uid = (await account.NoAuthSignUpAsync(new SignUpRequest())).Uid;
                    await account.NoAuthSignInAsync(new SignInRequest { Uid = uid });
                    // A uid is noted after both answers have arrived, since the promise covers
                    // just what was answered.
                    answered.Add(uid);
                    // The kill runs on another thread while this loop goes on calling, so it falls
                    // among writes. The loop has no other end than the RpcException of the broken
                    // connection.
                    if (answered.Count == enough) _ = Task.Run(process.Kill);
                }
            }
            catch (RpcException)
            {
                // The next process can't open the files until this one has let go of them.
                await process.WaitForExitAsync();
            }
        }

        await world.StartServerAsync();
        var kept = world.Server.World.Act(0, call => call.All<AccountState>().Select(account => account.Uid).ToHashSet());
        // The kept accounts are the superset: some may have been written without their answer
        // getting through.
        Assert.Subset(kept, answered.ToHashSet());
        Assert.Null(world.Server.World.Damage);
    }

    /// <summary>
    /// Damage to world.db is reported as restored, with the broken file kept aside; damage to the
    /// copy is mended without a report.
    /// </summary>
    [Theory]
    [InlineData("world.db", "noise", true)]
    [InlineData("world.db", "bit", true)]
    [InlineData("world.db", "empty", true)]
    [InlineData("world.db", "delete", true)]
    [InlineData("world.copy.db", "bit", false)]
    [InlineData("world.copy.db", "delete", false)]
    public async Task Damage_to_one_file_costs_nothing_and_heals_before_the_other_is_hit(string file, string damage, bool told)
    {
        await using var world = await TestWorld.StartAsync();
        for (var i = 0; i < 10; i++) await world.JoinAsync();
        var accounts = Uids(world);
        await world.StopServerAsync();
        var damaged = Damage(Path.Combine(world.Options.Data, file), damage, accounts[0]);

        await world.StartServerAsync();

        Assert.Equal(accounts, Uids(world));
        Assert.Equal(told, world.Server.World.Damage is { Restored: true });
        // An emptied or deleted file has no bytes to compare, hence the check of the length.
        if (told && damaged.Length > 0) Assert.Equal(damaged, File.ReadAllBytes(world.Server.World.Damage!.KeptAs!));

        await world.JoinAsync();
        accounts = Uids(world);
        await world.StopServerAsync();
        // Now the undamaged file goes, leaving the one that was hit. It must have been mended and
        // must also hold the account that joined since.
        File.Delete(Path.Combine(world.Options.Data, file == "world.db" ? "world.copy.db" : "world.db"));
        await world.StartServerAsync();
        Assert.Equal(accounts, Uids(world));
    }

    [Theory]
    [InlineData("in use")]
    [InlineData("a folder")]
    public async Task Only_a_second_copy_that_isnt_needed_may_fail_to_open(string problem)
    {
        await using var world = await TestWorld.StartAsync();
        await world.JoinAsync();
        var accounts = Uids(world);
        await world.StopServerAsync();
        var copy = Path.Combine(world.Options.Data, "world.copy.db");
        if (problem == "a folder")
        {
            File.Delete(copy);
            Directory.CreateDirectory(copy);
        }

        // Holding the file open makes it unavailable to the server. In the other case there is
        // nothing to hold, and using accepts null.
        using (problem == "in use" ? StoreFile.Open(copy) : null)
        {
            // With world.db away the copy is needed, so a copy in use must stop the start instead
            // of letting an empty world begin.
            var main = Path.Combine(world.Options.Data, "world.db");
            File.Move(main, main + ".away");
            if (problem == "in use") await Assert.ThrowsAsync<IOException>(world.StartServerAsync);
            // Overwriting covers the case that a world.db has appeared in the meantime.
            File.Move(main + ".away", main, overwrite: true);

            await world.StartServerAsync();
        }

        Assert.Equal(accounts, Uids(world));
        Assert.Null(world.Server.World.Damage);
        // The two problems may be logged in different words, so either line will do.
        Assert.Contains(world.Log, line => line.Contains("second copy failed") || line.Contains($"Opening {copy} failed"));
    }

    [Fact]
    public void A_file_shrinks_again_after_something_huge_has_gone()
    {
        var folder = Directory.CreateTempSubdirectory("store-");
        var path = Path.Combine(folder.FullName, "world.db");
        // 40 << 20 is about 42 million characters, far above the limit of 1 MiB that each file
        // must meet in the end.
        var huge = new Change("Parcel", 7, "a", Old: null, New: new string('x', 40 << 20));
        using (var store = new Store(path, _ => { })) store.Write([huge, huge with { Id = "b", New = "{}" }]);
        // A Change without a new text deletes the document. The small one, "b", stays to show that
        // shrinking loses nothing.
        using (var store = new Store(path, _ => { })) store.Write([huge with { Old = huge.New, New = null }]);

        using (var store = new Store(path, _ => { })) Assert.Equal([(7, "b", "{}")], store.Read("Parcel", owner: 7));

        Assert.All(folder.GetFiles(), file => Assert.InRange(file.Length, 0, 1 << 20));
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// With no sound file left the world starts empty but usable. The report says so with Restored
    /// being false, and the old world.db is kept byte for byte under a name that the log gives.
    /// </summary>
    [Fact]
    public async Task With_both_files_damaged_a_new_world_begins_and_the_old_is_kept_aside()
    {
        await using var world = await TestWorld.StartAsync();
        for (var i = 0; i < 10; i++) await world.JoinAsync();
        var uid = Uids(world)[0];
        await world.StopServerAsync();
        var damaged = Damage(Path.Combine(world.Options.Data, "world.db"), "bit", uid);
        Damage(Path.Combine(world.Options.Data, "world.copy.db"), "bit", uid);

        await world.StartServerAsync();
        await world.JoinAsync();

        var report = world.Server.World.Damage!;
        Assert.False(report.Restored);
        Assert.Equal(damaged, File.ReadAllBytes(report.KeptAs!));
        Assert.Contains(world.Log, line => line.Contains(report.KeptAs!));
    }

    [Fact]
    public void No_flipped_bit_in_the_header_costs_a_document_or_locks_the_store()
    {
        var folder = Directory.CreateTempSubdirectory("store-");
        var path = Path.Combine(folder.FullName, "world.db");
        var parcel = new Change("Parcel", 7, "a", Old: null, New: "{}");
        using (var store = new Store(path, _ => { })) store.Write([parcel]);

        // Flips one bit in each of the first 60 bytes in turn, all within SQLite's header of 100
        // bytes. Some of these bytes tell SQLite whether it may write, so every round has to write
        // as well as read. The store is closed at the end of a round, before the next one reads
        // the file.
        for (var at = 0; at < 60; at++)
        {
            var bytes = File.ReadAllBytes(path);
            bytes[at] ^= 4;
            File.WriteAllBytes(path, bytes);

            using var store = new Store(path, _ => { });
            Assert.Equal([(7, "a", "{}")], store.Read("Parcel", owner: 7));
            store.Write([parcel with { Old = "{}" }]);
        }
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Sorted, so that two lists can be compared directly.
    /// </summary>
    static List<string> Uids(TestWorld world) =>
        world.Server.World.Act(0, call => call.All<AccountState>().Select(account => account.Uid).Order().ToList());

    /// <summary>Returns what the file holds afterwards. The flipped bit lies in a stored text, where SQLite doesn't look.</summary>
    static byte[] Damage(string path, string how, string text)
    {
        var bytes = how is "empty" or "delete" ? [] : File.ReadAllBytes(path);
        // Overwrites bytes 4096 to 9095, so the file must be at least that long. The fixed seed
        // gives the same noise in each run.
        if (how == "noise") new Random(1).NextBytes(bytes.AsSpan(4096, 5000));
        while (how == "bit" && bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text)) is >= 0 and var at) bytes[at] ^= 1;
        // Written for deletion too, where the file is emptied first and then removed.
        File.WriteAllBytes(path, bytes);
        if (how == "delete") File.Delete(path);
        return bytes;
    }

    [Fact]
    public async Task A_full_disk_refuses_the_call_and_nothing_has_happened()
    {
        await using var world = await TestWorld.StartAsync(options => options with { Population = Population.Nobody });
        world.Server.World.Store.Limit(pages: 1);
        var joined = 0;

        var refused = await Assert.ThrowsAsync<RpcException>(async () =>
        {
            // The counter lives outside the lambda and rises after a join has succeeded, so it
            // tells how many were answered before the refusal.
            for (; joined < 1000; joined++) await world.JoinAsync();
        });
        // Counted while the disk is still full. The restart further down makes the second count
        // come from the files and not from memory.
        var kept = Accounts();
        world.Server.World.Store.Limit(pages: 10_000);
        await world.JoinAsync();
        await world.RestartAsync();

        Assert.Contains("StoreFull", refused.Status.Detail);
        Assert.Equal(joined, kept);
        Assert.Equal(joined + 1, Accounts());

        // Leaves out accounts that exist but have not signed in.
        int Accounts() => world.Server.World.Act(0, call => call.All<AccountState>().Count(account => account.SignedInAt > 0));
    }

    /// <summary>
    /// An entry that can't be stored must neither fail the call that sets it off nor be lost. The
    /// first Delivered finds it due but without room and gives 0; the second finds room and gives
    /// 1, not 2.
    /// </summary>
    [Fact]
    public async Task What_falls_due_on_a_full_disk_happens_once_there_is_room()
    {
        await using var world = await TestWorld.StartAsync();
        var player = (await world.JoinAsync()).Id;
        world.Server.World.Act(player, call => call.Later(call.Now + Time.Hour, new Delivery()));

        world.Server.World.Store.Limit(pages: 1);
        world.Time.Now += TimeSpan.FromHours(2);
        Assert.Equal(0, Delivered());
        world.Server.World.Store.Limit(pages: 10_000);
        Assert.Equal(1, Delivered());

        int Delivered() => world.Server.World.Act(player, call => call.All<Parcel>(player).Count);
    }

    sealed class Parcel : Document
    {
        public string Content { get; set; } = "";
    }

    sealed class Delivery : AgendaEntry
    {
        /// <summary>
        /// A million characters are too much for a store that may not grow.
        /// </summary>
        protected internal override void Run(Call call) => call.Edit<Parcel>(call.Me).Content = new string('x', 1_000_000);
    }

    [Fact]
    public async Task A_second_server_on_the_same_data_is_told_so()
    {
        await using var world = await TestWorld.StartAsync();

        var error = await Assert.ThrowsAsync<IOException>(() => LocalServer.StartAsync(world.Options));

        Assert.Contains("in use", error.Message);
    }
}
