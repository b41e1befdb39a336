namespace Varnel.Ostrel.Server.World;

/// <summary>A scheduled job: it runs at its time without a player's call.</summary>
public abstract class AgendaEntry
{
    /// <summary>
    /// Whether it may run on another day than its own. Of a long absence only the last three days are then caught up on, and after a
    /// failure it is tried again the next day. Deadlines run at their time, and only once.
    /// </summary>
    protected internal virtual bool IsHabit => false;

    /// <summary>
    /// Whether it comes early if the clock was set back, or it would wait for the old date. It must be planned a day ahead at most.
    /// </summary>
    protected internal virtual bool ComesEarly => IsHabit;

    /// <summary>Runs at its due time; the call has nobody acting.</summary>
    protected internal abstract void Run(Call call);
}
