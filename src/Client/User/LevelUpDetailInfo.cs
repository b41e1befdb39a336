/*
 * Caches the last reply behind a flag that starts raised, so the first request loads; SetDirty
 * keeps the old reply.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

public sealed class LevelUpDetailInfo : ILevelUpDetail
{
    public LevelInfoReply? LevelUpInfo { get; private set; }
    public bool Dirty { get; private set; } = true;

    public void SetDirty() => Dirty = true;

    public void UpdateInfo(LevelInfoReply info)
    {
        LevelUpInfo = info;
        Dirty = false;
    }
}
