namespace Varnel.Ostrel.Server.World;

/// <summary>How far the world's clock has been moved ahead of the real one.</summary>
sealed class ClockState : Document
{
    public long Ahead { get; set; }
}
