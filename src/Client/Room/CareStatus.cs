namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>What the care gauges show.</summary>
/// <param name="Progress">How much of the wait for the next need is over, up to 1.</param>
public readonly record struct CareStatus(IReadOnlyList<CareType> Types, int NextStep, float Progress);
