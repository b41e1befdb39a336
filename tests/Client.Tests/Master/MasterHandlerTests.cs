/*
 * Checks when master tables come from the local cache and when the server is asked. Each
 * StartMaster makes a fresh handler over the same cache file and preferences, as a restart of the
 * program would. The server's checksum reaches the handler with the reply to some call, so the
 * tests use Greet before a load that has to notice a change. Reading phone.Calls gives the calls
 * since the last reading and so also clears them.
 */
namespace Client.Tests.Master;

using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Master;

public sealed class MasterHandlerTests : IDisposable
{
    readonly OnlinePhone phone = new(Items("帽子"), new TreeMasterList { List = { new TreeMasterItem { TreeId = "tree", NeedFruit = 3 } } });

    public void Dispose() => phone.Dispose();

    static ClientItemMstReply Items(string name) => new() { ItemList = { new ClientItemMst { Id = "1-1-1-F", Name = name } } };

    [Fact]
    public void Only_changed_tables_are_fetched()
    {
        var master = phone.StartMaster();
        phone.Greet();
        phone.Await(master.LoadAllAsync(true));
        Assert.Equal(("帽子", 100), (master.Item.GetOrDefault("1-1-1-F")?.Name, master.Setting.Energy?.Max));

        Assert.Equal("GetMyInfo GetMaster", phone.Calls);
        // A new handler finds the tables in the cache, and two loads in a row make no call.
        master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        phone.Await(master.LoadAllAsync(false));
        Assert.Equal(("帽子", 3, ""), (master.Item.GetOrDefault("1-1-1-F")?.Name, master.Tree.GetOrDefault("tree")?.NeedFruit, phone.Calls));

        phone.StopServer();
        // One table is replaced and the tree table is not sent again, so its value 3 must survive
        // the merge with the fetched table.
        phone.RestartServer(Items("かさ"));
        master = phone.StartMaster();
        phone.Greet();
        phone.Await(master.LoadAllAsync(false));
        // Starts from the file that the first handler has just written, so one GetMaster serves
        // both.
        var second = phone.StartMaster();
        phone.Await(second.LoadAllAsync(true));

        foreach (var each in (MasterHandler[])[master, second])
            Assert.Equal(("かさ", 3), (each.Item.GetOrDefault("1-1-1-F")?.Name, each.Tree.GetOrDefault("tree")?.NeedFruit));
        Assert.Equal(1, phone.Calls.Split(' ').Count(call => call == "GetMaster"));
    }

    [Theory]
    [InlineData("first byte")]
    [InlineData("a letter of a name")]
    [InlineData("last byte")]
    [InlineData("cut")]
    [InlineData("empty")]
    [InlineData("other password")]
    public void A_damaged_or_foreign_cache_is_fetched_again(string damage)
    {
        var master = phone.StartMaster();
        phone.Greet();
        phone.Await(master.LoadAllAsync(true));
        var whole = File.ReadAllBytes(phone.CacheFile);
        var bytes = whole.ToArray();
        if (damage == "first byte") bytes[0] ^= 1;
        // The place is looked up before the damage is written, while the file can still be read
        // whole.
        if (damage == "a letter of a name") bytes[PlaceOfName()] ^= 1;
        if (damage == "last byte") bytes[^1] ^= 1;
        File.WriteAllBytes(phone.CacheFile, damage switch { "cut" => bytes[..^40], "empty" => [], _ => bytes });

        master = phone.StartMaster(damage == "other password" ? "other" : "password");
        // Throws away the names of earlier calls, so that the assertion sees those of the repair
        // alone.
        _ = phone.Calls;
        phone.Await(master.LoadAllAsync(true));
        // The second load must find the fetched tables in order and make no further call.
        phone.Await(master.LoadAllAsync(true));

        Assert.Equal(("帽子", "GetMaster"), (master.Item.GetOrDefault("1-1-1-F")?.Name, phone.Calls));
        // The repaired file equals the first byte for byte, as the same tables are written with
        // the same password. Another password gives other bytes.
        Assert.Equal(damage != "other password", File.ReadAllBytes(phone.CacheFile).SequenceEqual(whole));

        // The cipher keeps places, so the name lies where it does in the plain file.
        int PlaceOfName()
        {
            using var stream = new Corvel.SeekableAesStream(File.OpenRead(phone.CacheFile), "password", "lookup_stored"u8.ToArray());
            var plain = new byte[stream.Length];
            stream.ReadExactly(plain);
            return plain.AsSpan().IndexOf("帽子"u8);
        }
    }

    [Fact]
    public void Without_an_answer_the_old_tables_serve_and_the_next_load_asks_again()
    {
        var master = phone.StartMaster();
        phone.Greet();
        phone.Await(master.LoadAllAsync(true));
        master = phone.StartMaster();
        // Tells the handler of a newer version that it then can't fetch, because the server stops
        // before the load.
        master.UpdateMasterChecksum("newer");
        phone.StopServer();
        phone.Await(master.LoadAllAsync(false));
        Assert.Equal("帽子", master.Item.GetOrDefault("1-1-1-F")?.Name);
        // The new checksum may be saved only once its tables have arrived. Saved too early, it
        // would make the next load take the old tables for current ones.
        Assert.NotEqual("newer", phone.Prefs.GetString(LocalSaveKey.MasterChecksumV2));

        phone.RestartServer(Items("かさ"));
        phone.Await(master.LoadAllAsync(false));
        Assert.Equal("かさ", master.Item.GetOrDefault("1-1-1-F")?.Name);
    }

    [Fact]
    public void A_first_load_without_an_answer_fails()
    {
        phone.StopServer();
        // There is no cache to fall back on yet, so the error reaches the caller.
        Assert.Throws<GrpcClientException>(() => phone.Await(phone.StartMaster().LoadAllAsync(true)));
    }
}
