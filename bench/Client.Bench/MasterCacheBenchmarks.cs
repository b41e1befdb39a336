/*
 * Compares loading the master tables from the local cache with parsing them from one plain file.
 * Setup runs in each of the eight processes, and the first to find no cache writes both forms from
 * the same tables. MasterHandler then gets the loader for that folder and a stored checksum, and
 * SecondStart loads through it. With no warm-up and one iteration, the time includes compiling the
 * methods.
 */
namespace Client.Bench;

using System.Security;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Corvel;
using Engine;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Master;

/// <summary>A second start with unchanged tables, each in a fresh process, beside reading the plain file. The aim is 100 ms.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 8, warmupCount: 0, iterationCount: 1)]
public class MasterCacheBenchmarks
{
    Headless phone = null!;
    MasterHandler master = null!;

    [Params(2_000, BigCollection.Count)]
    public int Items { get; set; }

    /// <summary>
    /// Named after the number of items, so that the two sizes don't read each other's tables.
    /// Cleanup leaves the folder in place, so tables written once are also found by later runs;
    /// after a change to BigCollection, delete it.
    /// </summary>
    string Folder => Path.Combine(Path.GetTempPath(), $"master-cache-{Items}");
    string PlainFile => Path.Combine(Folder, "plain.0.0");

    [GlobalSetup]
    public void Setup()
    {
        phone = Headless.Start();
        TimeUtility.UpdateServerTime(1_000_000);
        var loader = new LocalMasterCacheLoader(Folder, new SecureString().Set("password"));
        // Only the first process writes, so that the others have run nothing of it before.
        if (!loader.Exists("lookup_stored", 0, 0))
        {
            var tables = new MasterReply { List = { Pack(BigCollection.Items(Items)), Pack(BigCollection.Themes(Items)) } };
            loader.SaveData("lookup_stored", 0, 0, stream => StoredTables.Write(stream, tables));
            File.WriteAllBytes(PlainFile, tables.ToByteArray());
        }
        var prefs = new UserPrefs("key");
        prefs.SetString(LocalSaveKey.MasterChecksumV2, "known");
        master = new(null!, loader, prefs);
    }

    [GlobalCleanup]
    public void Cleanup() => phone.Dispose();

    /// <summary>
    /// Parses the outer message alone: the tables inside stay bytes, of which the lengths are
    /// summed so that the result is used.
    /// </summary>
    [Benchmark(Baseline = true)]
    public int ReadPlainFile() => MasterReply.Parser.ParseFrom(File.ReadAllBytes(PlainFile)).List.Sum(table => table.Data.Value.Length);

    [Benchmark]
    public int SecondStart()
    {
        var loading = master.LoadAllAsync(true);
        phone.Until(() => loading.IsCompleted);
        // Throws the loading's own exception if it failed, so that a failed start isn't taken for
        // a fast one.
        loading.GetAwaiter().GetResult();
        return master.Item.Settings.Count;
    }

    /// <summary>
    /// Wraps a table as serialized bytes under its message's type name, which is both the entry's
    /// name and the end of the type URL.
    /// </summary>
    static MasterData Pack<T>(T table) where T : IMessage<T> =>
        new()
        {
            Name = typeof(T).Name,
            Checksum = "1",
            Data = new Any { TypeUrl = "type.googleapis.com/master." + typeof(T).Name, Value = table.ToByteString() },
        };
}
