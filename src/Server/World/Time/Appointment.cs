namespace Varnel.Ostrel.Server.World;

/// <summary>An entry of the world's agenda.</summary>
public sealed class Appointment : Document
{
    const int MadeUpDays = 3;

    public long Due { get; set; }
    public AgendaEntry Entry { get; set; } = null!;

    /// <summary>
    /// When it runs: at its time, or on the first day that is still caught up on. What comes early and lies two days ahead was planned before
    /// the clock was set back, and is brought forward. A smaller correction of the clock repeats no day.
    /// </summary>
    internal long DueAt(long now)
    {
        var late = (now - Due) / Time.Day;
        return late > MadeUpDays && Entry.IsHabit || late < -1 && Entry.ComesEarly ? Due + (late - MadeUpDays) * Time.Day : Due;
    }
}
