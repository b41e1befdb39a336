namespace Varnel.Ostrel.Room;

/// <summary>Lies beside a <see cref="TimelineService"/> whose places the avatars may take in any order.</summary>
public sealed class TimelineServiceParameter : Component
{
    [FromTemplate] bool randomPosition;

    public bool IsRandomPosition => randomPosition;
}
