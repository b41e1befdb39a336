namespace Varnel.Ostrel.Server.World;

/// <summary>Something that happens at its time without a player's call.</summary>
public abstract class AgendaEntry
{
    /// <summary>Whether it makes up for only the last three days after a long absence; deadlines always run.</summary>
    protected internal virtual bool IsHabit => false;

    /// <summary>Runs at its due time; the call has nobody acting.</summary>
    protected internal abstract void Run(Call call);
}
