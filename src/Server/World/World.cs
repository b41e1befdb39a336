namespace Varnel.Ostrel.Server.World;

using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using Google.Protobuf;
using Grpc.Core;
using Microsoft.Data.Sqlite;
using Varnel.Ostrel.Proto;

/// <summary>The one world: it runs calls one at a time, each as a transaction, and what is due before them.</summary>
public sealed class World : IDisposable
{
    static readonly JsonSerializerOptions detailJson =
        new(JsonSerializerDefaults.Web) { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Lock gate = new();
    readonly ServerOptions options;
    readonly Documents documents;
    readonly Agenda agenda;
    readonly HashSet<(long Player, string Signal)> signals = [];
    readonly PeriodicTimer seconds = new(TimeSpan.FromSeconds(1));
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
        documents = new Documents(Store, options.Strict);
        agenda = new Agenda(documents);

        Random = options.Seed is { } seed ? new Random(seed) : new Random();
        Content = new Content(options);
        Pictures = new Pictures(Path.Combine(options.Data, "pictures"));
        ahead = documents.Get<ClockState>(0, "").Ahead;
        // A clock of a test's own moves only between calls.
        life = options.Time == TimeProvider.System ? Live() : Task.CompletedTask;
    }

    internal Store Store { get; }
    internal ServerOptions Options => options;

    /// <summary>Null if the saved world was whole.</summary>
    public StoreDamage? Damage => Store.Damage;

    public Random Random { get; }
    public Rules Rules { get; private set; }
    public Content Content { get; }
    public Pictures Pictures { get; }
    public Mishaps Mishaps => options.Mishaps;
    public Sessions Sessions { get; } = new();

    /// <summary>The tables that clients should have today.</summary>
    internal MasterSet Master => master?.Day == Time.DayOf(Now) ? master : master = new MasterSet(Content, Rules, Now);

    long Now => options.Time.GetUtcNow().ToUnixTimeMilliseconds() + ahead;

    /// <summary>Answers a signed-in player's call.</summary>
    public Task<TReply> Run<TReply>(ServerCallContext context, Func<Call, TReply> body) where TReply : IDeepCloneable<TReply> =>
        Answer(context, body, mustBeSignedIn: true);

    /// <summary>Answers a signed-in player's call that has nothing to reply.</summary>
    public Task<Empty> Do(ServerCallContext context, Action<Call> body) => Run(context, call =>
    {
        body(call);
        return new Empty();
    });

    /// <summary>Answers a call that needs no token.</summary>
    public Task<TReply> RunOpen<TReply>(ServerCallContext context, Func<Call, TReply> body) where TReply : IDeepCloneable<TReply> =>
        Answer(context, body, mustBeSignedIn: false);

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

    /// <summary>Plays what falls due while nobody calls, or the next call would have to wait for it.</summary>
    async Task Live()
    {
        while (await seconds.WaitForNextTickAsync().ConfigureAwait(false))
        {
            try
            {
                lock (gate) RunAgenda();
            }
            catch (Exception error)
            {
                options.Log($"agenda: failed: {error}");
            }
        }
    }

    Task<TReply> Answer<TReply>(ServerCallContext context, Func<Call, TReply> body, bool mustBeSignedIn)
        where TReply : IDeepCloneable<TReply>
    {
        var begun = Stopwatch.GetTimestamp();
        var outcome = "OK";
        try
        {
            lock (gate) return Task.FromResult(Serve(context, body, mustBeSignedIn));
        }
        catch (SignedOut)
        {
            outcome = "signed out";
            throw Failure(StatusCode.Unauthenticated, 401, "token", "ログインし直してください。");
        }
        catch (Refusal refusal)
        {
            outcome = $"refused: {refusal.Code}";
            throw Failure(StatusCode.FailedPrecondition, 400, refusal.Code, refusal.Message);
        }
        catch (RpcException)
        {
            outcome = "reply lost";
            throw;
        }
        catch (Exception error)
        {
            outcome = $"failed: {error}";
            throw Failure(StatusCode.Internal, 500, "system_err", "サーバーでエラーが発生しました。");
        }
        finally
        {
            options.Log($"{context.Method} {Stopwatch.GetElapsedTime(begun).TotalMilliseconds:0.0} ms {outcome}");
        }
    }

    TReply Serve<TReply>(ServerCallContext context, Func<Call, TReply> body, bool mustBeSignedIn) where TReply : IDeepCloneable<TReply>
    {
        RunAgenda();
        var now = Now;
        var player = mustBeSignedIn ? Sessions.Find(TokenOf(context), now) : 0;
        if (player is not { } me) throw new SignedOut();

        var mishap = Mishaps.Take(context.Method);
        if (mishap == Mishap.Refused) throw new Refusal("ただいま混み合っています。\nもう一度お試しください。");

        // The reply may hold parts of documents, which the next call can change before this one is sent.
        var reply = Transact(me, now, body).Clone();
        if (mishap == Mishap.ReplyLost) throw new RpcException(new(StatusCode.Unavailable, "The connection was lost"));

        // Whoever has just withdrawn could load nothing.
        if (!mustBeSignedIn || Sessions.Find(TokenOf(context), now) != null) Announce(context, me);
        return reply;
    }

    TResult Transact<TResult>(long player, long now, Func<Call, TResult> body, bool hold = false)
    {
        var transaction = new Transaction();
        try
        {
            var result = body(new Call(this, documents, transaction, player, now));
            documents.Commit(hold);
            signals.UnionWith(transaction.Signals);
            transaction.Appointments.ForEach(agenda.Add);
            return result;
        }
        catch
        {
            documents.Drop();
            throw;
        }
    }

    /// <summary>Adds the headers that make the client reload something.</summary>
    void Announce(ServerCallContext context, long player)
    {
        var headers = context.GetHttpContext().Response.Headers;
        headers["q7-master-checksum"] = Master.Checksum;
        foreach (var heard in signals.Where(heard => heard.Player == player).ToList())
        {
            // The notices' own replies already hold the whole list; a signal there would ask for it without end.
            if (heard.Signal == Signal.Notice && context.Method.StartsWith("/notice.Notice/")) continue;
            headers[heard.Signal] = "true";
            signals.Remove(heard);
        }
    }

    static string TokenOf(ServerCallContext context) =>
        context.RequestHeaders.GetValue("authorization") is { } value && value.StartsWith("Bearer ") ? value["Bearer ".Length..] : "";

    static RpcException Failure(StatusCode status, int statusCode, string messageCode, string message) =>
        new(new Status(status, JsonSerializer.Serialize(new { statusCode, messageCode, message }, detailJson)));

    /// <summary>Hundreds of entries may be due, so they are written together. If a power cut undoes them, they are due again.</summary>
    void RunAgenda()
    {
        var now = Now;
        try
        {
            while (agenda.NextDue(now) is { } next) Keep(next, now);
            documents.WriteHeld();
        }
        catch (Exception error) when (error is SqliteException or Refusal { Code: Store.FullCode })
        {
            // Nothing is wrong with the entries: they run once the disk takes them.
            options.Log($"agenda: waits: {error.Message}");
            documents.Forget();
            agenda.Forget();
        }
    }

    /// <summary>Runs an appointment. One that fails is dropped.</summary>
    void Keep(Appointment appointment, long now)
    {
        try
        {
            Transact(appointment.Owner, appointment.DueSeen(now), hold: true, body: call =>
            {
                call.Delete(appointment);
                appointment.Entry.Run(call);
                return true;
            });
        }
        catch (Exception error) when (error is not SqliteException)
        {
            options.Log($"agenda: {appointment.Entry.GetType().Name} failed: {error}");
            Transact(appointment.Owner, now, hold: true, body: call =>
            {
                call.Delete(appointment);
                return true;
            });
        }
    }
}
