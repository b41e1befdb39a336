namespace Varnel.Ostrel.Server.World;

/// <summary>A scheduled job: it runs at its time without a player's call.</summary>
public abstract class AgendaEntry
{
    /// <summary>
    /// Whether it recurs. Of a long absence only the last three days are then caught up on, and after a failure it goes on the next day.
    /// Deadlines always run, and only once. A habit plans itself a day ahead at most.
    /// </summary>
    protected internal virtual bool IsHabit => false;

    /// <summary>Runs at its due time; the call has nobody acting.</summary>
    protected internal abstract void Run(Call call);
}
