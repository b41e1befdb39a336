namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto.Platform;

/// <summary>The one world: it runs calls one at a time, each as a transaction, and what is due before them.</summary>
public sealed partial class World : IDisposable
{
    readonly Lock gate = new();
    readonly ServerOptions options;
    readonly Documents documents;
    readonly HashSet<(long Player, string Signal)> signals = [];
    readonly PeriodicTimer seconds;
    readonly Task life;
    MasterSet? master;
    long ahead;

    public World(ServerOptions options)
    {
        this.options = options;
        Rules = new Rules(Path.Combine(options.World, "rules"));
        // Reading them takes longer than the server's start. A fault shows again at the first call.
        _ = Task.Run(() => Rules.Settings);
        Directory.CreateDirectory(options.Data);
        Store = new Store(Path.Combine(options.Data, "world.db"), options.Log);
        foreach (var type in Store.Types.Where(type => StoredTypes<Document>.Find(type) is null))
            options.Log($"Reading all {type} failed: No class has this stored name. They stay in the file.");
        documents = new Documents(Store, options.Strict);
        Agenda = new Agenda(documents, options.Log);

        Random = options.Seed is { } seed ? new Random(seed) : new Random();
        Content = new Content(options);
        Pictures = new Pictures(Path.Combine(options.Data, "pictures"));
        ahead = documents.Get<ClockState>(0, "").Ahead;
        // It begins to count only now, or a slow start would already wait for what is due.
        seconds = new(TimeSpan.FromSeconds(1));
        life = RunsByItself ? Live() : Task.CompletedTask;
    }

    internal Store Store { get; }
    internal Agenda Agenda { get; }
    internal ServerOptions Options => options;

    /// <summary>The signals of the running call. They count only if it succeeds.</summary>
    internal List<(long Player, string Signal)> Raised { get; } = [];

    /// <summary>The push messages of the running call, which likewise go out only if it succeeds.</summary>
    internal List<(long Player, PushMessage Message)> Sent { get; } = [];

    /// <summary>Null if the saved world was whole.</summary>
    public StoreDamage? Damage => Store.Damage;

    /// <summary>Whether nobody had ever signed up when the server started.</summary>
    public bool IsNew => Store.Types.Count == 0;

    public Random Random { get; }
    public Rules Rules { get; private set; }
    public Content Content { get; }
    public Pictures Pictures { get; }
    public Mishaps Mishaps => options.Mishaps;
    public Sessions Sessions { get; } = new();
    public Guesses Guesses { get; } = new();
    public Devices Devices { get; } = new();

    /// <summary>A clock of a test's own moves only between calls.</summary>
    internal bool RunsByItself => options.Time == TimeProvider.System;

    /// <summary>The tables that clients should have today.</summary>
    internal MasterSet Master => master?.Day == Time.DayOf(Now) ? master : master = new MasterSet(Content, Rules, Now);

    long Now => options.Time.GetUtcNow().ToUnixTimeMilliseconds() + ahead;

    /// <summary>Does something as a player, outside of any call.</summary>
    public TResult Act<TResult>(long player, Func<Call, TResult> body)
    {
        lock (gate)
        {
            RunAgenda();
            return Transact(player, Now, body);
        }
    }

    /// <inheritdoc cref="Act{TResult}"/>
    public void Act(long player, Action<Call> body) => Act(player, call =>
    {
        body(call);
        return true;
    });

    /// <summary>Moves the clock ahead for good and plays what falls due meanwhile.</summary>
    public void Move(TimeSpan span)
    {
        lock (gate)
        {
            ahead = Transact(0, Now, call => call.Edit<ClockState>(0).Ahead += (long)span.TotalMilliseconds);
            RunAgenda();
        }
    }

    /// <summary>Plays by another rule until the server ends.</summary>
    public void ChangeRule(string place, string value)
    {
        lock (gate)
        {
            Rules = Rules.With(place, value);
            master = null;
        }
    }

    public void Dispose()
    {
        seconds.Dispose();
        life.Wait();
        lock (gate) Store.Dispose();
    }

    TResult Transact<TResult>(long player, long now, Func<Call, TResult> body, bool hold = false)
    {
        try
        {
            var result = body(new Call(this, documents, player, now));
            documents.Commit(hold);
            signals.UnionWith(Raised);
            foreach (var (addressee, message) in Sent) Devices.Send(addressee, message);
            return result;
        }
        catch
        {
            documents.Drop();
            throw;
        }
        finally
        {
            Raised.Clear();
            Sent.Clear();
        }
    }
}
