namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

/// <summary>A level, and the experience that led to it.</summary>
public sealed class ChangedLevelInfo(LevelInfo level, AddExpInfo? exp)
{
    /// <summary>A copy that later changes don't reach.</summary>
    public ChangedLevelInfo(ChangedLevelInfo info) : this(info.LevelInfo.Clone(), info.ExpInfo.Clone()) { }

    public LevelInfo LevelInfo => level;
    public AddExpInfo ExpInfo { get; } = exp ?? new();
}
