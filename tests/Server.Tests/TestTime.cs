namespace Varnel.Ostrel.Server.Tests;

/// <summary>A clock that moves only when told to.</summary>
sealed class TestTime : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2026, 4, 1, 3, 0, 0, TimeSpan.Zero);

    /// <summary>The player's; Japan's by default.</summary>
    public TimeSpan Zone { get; set; } = TimeSpan.FromHours(9);

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("Test", Zone, null, null);

    public override DateTimeOffset GetUtcNow() => Now;
}
