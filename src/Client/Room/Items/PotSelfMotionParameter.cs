namespace Varnel.Ostrel.Room;

/// <summary>How a pet moves about; part of its template.</summary>
public sealed class PotSelfMotionParameter : Component
{
    public const float DefaultSpeedRatio = 1, DefaultWalkProbability = 15;

    [FromTemplate] public float SpeedRatio { get; private set; } = DefaultSpeedRatio;

    /// <summary>The chance in percent that it walks off after a rest.</summary>
    [FromTemplate] public float WalkProbability { get; private set; } = DefaultWalkProbability;
}
