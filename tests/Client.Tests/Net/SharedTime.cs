namespace Client.Tests.Net;

using Engine;

/// <summary>The server's clock goes with the phone's, and can be moved.</summary>
sealed class SharedTime : TimeProvider
{
    readonly DateTimeOffset start = new(2026, 4, 1, 3, 0, 0, TimeSpan.Zero);
    readonly double began = Time.Real;

    public TimeSpan Ahead { get; set; }

    public override DateTimeOffset GetUtcNow() => start + Ahead + TimeSpan.FromSeconds(Time.Real - began);
}
