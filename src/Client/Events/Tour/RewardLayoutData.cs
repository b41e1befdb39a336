namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>One level on the map.</summary>
public sealed record RewardLayoutData(BivarsTourBackground ImageUrls)
{
    public IReadOnlyList<ItemAmount> FreeRewardList { get; init; } = [];
    public IReadOnlyList<ItemAmount> PremRewardList { get; init; } = [];
    public int Level { get; init; }
    public bool LevelUnlocked { get; init; }
    public bool IsOwnPass { get; init; }
    public bool ClaimedFree { get; init; }
    public bool ClaimedPrem { get; init; }

    /// <summary>The avatars stand here.</summary>
    public bool NeedAvatar { get; init; }
    public bool IsTopPage { get; init; }
    public bool IsBottomPage { get; init; }
    public int GoalLevel { get; init; }
    public int ExtraGoalLevel { get; init; }
    public bool NeedGetStampAnim { get; init; }

    /// <summary>It is no level, but the only entry of the empty page above the last.</summary>
    public bool IsSpacer { get; init; }

    /// <summary>Free and premium ones in turn, as long as there are both.</summary>
    public IEnumerable<(ItemAmount Reward, bool IsFree)> Rewards =>
        FreeRewardList.Select((reward, index) => (Place: index, Entry: (reward, true)))
            .Concat(PremRewardList.Select((reward, index) => (Place: index, Entry: (reward, false))))
            .OrderBy(row => row.Place).Select(row => row.Entry);
}
