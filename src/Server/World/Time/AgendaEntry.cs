namespace Varnel.Ostrel.Server.World;

/// <summary>A scheduled job: it runs at its time without a player's call.</summary>
public abstract class AgendaEntry
{
    /// <summary>Whether only the last three days are caught up on after a long absence; deadlines always run.</summary>
    protected internal virtual bool IsHabit => false;

    /// <summary>Runs at its due time; the call has nobody acting.</summary>
    protected internal abstract void Run(Call call);
}
