namespace Client.Tests.Master;

using System.Security;
using Client.Tests.Net;
using Corvel;
using Engine;
using Google.Protobuf;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Server.World;

/// <summary>A phone whose player is signed in at a server with the given master tables.</summary>
sealed class OnlinePhone : IDisposable
{
    /// <summary>When both clocks begin.</summary>
    public static readonly DateTimeOffset Start = new(2026, 4, 1, 3, 0, 0, TimeSpan.Zero);

    readonly Online online;
    readonly IDisposable repeats = NetworkHandler.NotCheckDuplicateTemporarily();

    public OnlinePhone(params IMessage[] tables)
    {
        online = new(tables);
        online.Join();
    }

    public NetworkHandler Network => online.Network;
    public UserAccountModel Player => online.Player;
    public UserPrefs Prefs => online.Prefs;
    public string CacheFile => Path.Combine(Path.GetDirectoryName(Files.Cache)!, "lmc", "lookup_stored.0.0");

    /// <summary>The names of the calls since the last look.</summary>
    public string Calls => online.Calls;

    /// <summary>The tables as a fresh start of the program has them.</summary>
    public MasterHandler StartMaster(string password = "password")
    {
        var loader = new LocalMasterCacheLoader(Path.GetDirectoryName(CacheFile)!, new SecureString().Set(password));
        var master = new MasterHandler(Network, loader, Prefs);
        online.ChecksumHeard = master.UpdateMasterChecksum;
        return master;
    }

    /// <summary>Makes a call of no consequence, which brings the server's news.</summary>
    public void Greet() => online.Await(online.AskProfileAsync());

    public void Await(Task task)
    {
        try
        {
            online.Await(task);
        }
        finally
        {
            // A test ends only with all that it has started, such as reports of errors.
            online.Phone.Run(0.1);
        }
    }

    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    public void Until(Func<bool> condition) => Await(Wait.Until(condition).AsTask());

    /// <summary>Changes the player's data on the server.</summary>
    public void Act(Action<Call> action) => online.Server.World.Act((long)Player.Mid, action);

    public void StopServer() => online.StopServer();

    /// <summary>The server comes back with some tables changed.</summary>
    public void RestartServer(params IMessage[] tables)
    {
        online.WriteTables(tables);
        online.StartServer();
        online.Choose("again");
    }

    public void Dispose()
    {
        repeats.Dispose();
        online.Dispose();
    }
}
