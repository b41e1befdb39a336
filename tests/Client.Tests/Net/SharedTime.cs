namespace Client.Tests.Net;

using Engine;

/// <summary>The server's clock goes with the phone's, and can be moved.</summary>
sealed class SharedTime(DateTimeOffset start) : TimeProvider
{
    readonly double began = Time.Real;

    public TimeSpan Ahead { get; set; }

    public override DateTimeOffset GetUtcNow() => start + Ahead + TimeSpan.FromSeconds(Time.Real - began);
}
