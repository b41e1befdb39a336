namespace Desktop;

/// <summary>The server's clock, which scripts move forward.</summary>
sealed class MovableClock : TimeProvider
{
    TimeSpan ahead;

    public void Move(TimeSpan by) => ahead += by;

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + ahead;
}
