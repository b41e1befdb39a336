namespace Varnel.Ostrel.Friends;

/// <summary>Says how long a player has been away, on a ground that pales with the days.</summary>
public sealed class LoginStatus : Component
{
    const long Day = 86_400_000;

    [FromTemplate] Image ground = null!;
    [FromTemplate] Label text = null!;

    /// <summary>By the whole days since the last login, at most. The last holds for all that is longer.</summary>
    [FromTemplate] List<Absence> absences = [];

    public void Show(long loginTime)
    {
        var days = (TimeUtility.GetCurrentUnixTimestampMillis() - loginTime) / Day;
        text.Text = TimeExtention.FormatTimeLogin(loginTime);
        ground.Color = (absences.Find(absence => days <= absence.Days) ?? absences[^1]).Color;
    }

    sealed class Absence
    {
        [FromTemplate] public long Days { get; init; }
        [FromTemplate] public Color Color { get; init; }
    }
}
