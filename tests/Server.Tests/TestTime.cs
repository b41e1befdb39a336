namespace Varnel.Ostrel.Server.Tests;

/// <summary>A clock that moves only when told to.</summary>
sealed class TestTime : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2026, 4, 1, 3, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
}
