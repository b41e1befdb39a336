namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

/// <summary>What the next levels bring.</summary>
public interface ILevelUpDetail
{
    LevelInfoReply? LevelUpInfo { get; }

    /// <summary>The level has changed since it was loaded.</summary>
    bool Dirty { get; }

    void SetDirty();
}
