namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Platform;

/// <summary>
/// The context of one call or agenda entry. It is a transaction: its changes are committed if it succeeds, else rolled back.
/// </summary>
public sealed partial class Call
{
    readonly World world;
    readonly Documents documents;

    internal Call(World world, Documents documents, long me, long now)
    {
        this.world = world;
        this.documents = documents;
        Me = me;
        Now = now;
    }

    /// <summary>The acting player; 0 before signing in.</summary>
    public long Me { get; }

    /// <summary>The moment in Unix milliseconds.</summary>
    public long Now { get; }

    /// <summary>The day in Japan, where the game's days begin.</summary>
    public DateOnly Today => Time.DayOf(Now);

    public Random Random => world.Random;
    public Rules Rules => world.Rules;
    public Content Content => world.Content;
    public Pictures Pictures => world.Pictures;
    public Calendar Calendar => new(Content, Now);

    internal ServerOptions Options => world.Options;

    /// <summary>
    /// When a span is over that began at a stored time. If that lies in the future, the clock was ahead then and has been set back. The
    /// span is over now, or the player would wait for that date.
    /// </summary>
    public long EndOf(long start, long span) => start <= Now ? start + span : Now;

    /// <summary>Acts as somebody else, at the same moment and in the same transaction.</summary>
    public Call As(long player) => player == Me ? this : new(world, documents, player, Now);

    /// <summary>A new id; later ones sort behind earlier ones.</summary>
    public string NewId() => (++Edit<Counter>(0).Last).ToString("x8");

    /// <summary>A new player's number.</summary>
    internal long NewNumber() => ++Edit<Counter>(0, "players").Last;

    /// <summary>A document to read. Whoever changes it uses <see cref="Edit{T}(long, string)"/>.</summary>
    public T Get<T>(long owner, string id = "") where T : Document, new() => documents.Get<T>(owner, id);

    /// <summary>Like <see cref="Get{T}"/>, but null when it has never been written.</summary>
    public T? Find<T>(long owner, string id = "") where T : Document => documents.Find<T>(owner, id);

    public T Edit<T>(long owner, string id = "") where T : Document, new() => documents.Edit<T>(owner, id);

    public T Edit<T>(T document) where T : Document, new() => Edit<T>(document.Owner, document.Id);

    /// <summary>All written documents of a type, or those of one owner, in no certain order.</summary>
    public IReadOnlyList<T> All<T>(long? owner = null) where T : Document => documents.All<T>(owner);

    public void Delete<T>(long owner, string id = "") where T : Document => documents.Delete<T>(owner, id);

    public void Delete<T>(T document) where T : Document => Delete<T>(document.Owner, document.Id);

    /// <summary>Deletes all that belongs to these players.</summary>
    public void DeleteAll(IReadOnlyCollection<long> owners) => documents.DeleteAll(owners);

    /// <summary>Puts an entry on the agenda; it acts as the given player, else as the one acting now.</summary>
    public void Later(long time, AgendaEntry entry, long? player = null)
    {
        var appointment = Edit<Appointment>(player ?? Me, NewId());
        appointment.Due = time;
        appointment.Entry = entry;
        world.Agenda.Add(appointment);
    }

    /// <summary>Signals a player's client to reload something, with the next reply that it gets.</summary>
    public void Raise(long player, string signal) => world.Raised.Add((player, signal));

    /// <summary>Whether a push message would reach the player now.</summary>
    internal bool Reaches(long player) => world.Devices.Reach(player);

    /// <summary>Sends a push message, however the player has set their switches.</summary>
    internal void Send(long player, PushMessage message) => world.Sent.Add((player, message));

    /// <summary>Raises a badge in the player's menus; with 0 it never ends by itself.</summary>
    public void Notify(long player, NoticeKey key, long until = 0)
    {
        Edit<Notices>(player).Badges[key.WireName()] = until;
        Raise(player, Signal.Notice);
    }

    /// <summary>Takes a badge out of the player's menus.</summary>
    public void Withdraw(long player, NoticeKey key)
    {
        if (Edit<Notices>(player).Badges.Remove(key.WireName())) Raise(player, Signal.Notice);
    }

    /// <summary>Counts something that quests may ask for, for today and for life.</summary>
    /// <param name="details">What it was done with, for quests that ask for a certain fruit, colour, theme or store.</param>
    public void Count(QuestTask task, int amount = 1, IReadOnlyList<string>? details = null)
    {
        if (amount < 1) return;

        Edit<TaskCounts>(Me).Add(Today, task, amount);
        foreach (var listener in Hooks.Of<ITaskListener>()) listener.Counted(this, task, amount, details ?? []);
    }
}
