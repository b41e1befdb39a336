namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>The avatars' needs, of which one comes due at a time.</summary>
public sealed class CareUpdateStatus(IReadOnlyList<CareType> types, int nextStep, long nextTime, long coolingTime)
{
    public static readonly CareUpdateStatus None = new([], 0, 0, 0);

    public CareUpdateStatus(InfoReplyV2 info) : this(info.CareList, info.NextCareStep, info.NextCareTime, info.CoolingTime) { }

    public CareUpdateStatus(TakeReplyV2 info, long coolingTime) : this(info.CareList, info.NextCareStep, info.NextCareTime, coolingTime) { }

    public IReadOnlyList<CareType> Types => types;

    /// <summary>How long the avatars are content before a need, in milliseconds.</summary>
    public long CoolingTime => coolingTime;

    /// <summary>In UTC.</summary>
    public DateTime NextTime { get; } = TimeUtility.ServerTimeToUtcDateTime(nextTime);

    public CareType GetNextType() => nextStep >= 0 && nextStep < types.Count ? types[nextStep] : CareType.CareNone;

    /// <summary>Shows the present progress, if given with another list.</summary>
    public CareStatus ToStatus(IReadOnlyList<CareType>? list = null)
    {
        var wait = (NextTime - TimeUtility.CurrentUtc).TotalMilliseconds;
        return new(list ?? types, nextStep, coolingTime > 0 ? (float)Math.Clamp(1 - wait / coolingTime, 0, 1) : 1);
    }
}
