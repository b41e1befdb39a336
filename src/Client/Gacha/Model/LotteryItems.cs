namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Items;

/// <summary>All that a draw or a purchase has brought.</summary>
public sealed class LotteryItems
{
    /// <summary>The prize's rank in an event's lottery; -1 elsewhere.</summary>
    public int RewardRank { get; set; } = -1;

    /// <summary>All prizes of the lottery have one rank, so that the result shows no star.</summary>
    public bool IsAllSameRank { get; set; }

    /// <summary>For each draw its item, or its pair. Those that the master doesn't know have no record.</summary>
    public List<UserItemData[]> MainItems { get; init; } = [];
    public List<UserItemData> BonusItems { get; init; } = [];
    public List<UserItemData> PresentItems { get; init; } = [];

    /// <summary>The draws without what can't be shown.</summary>
    public List<UserItemData[]> ShownItems() =>
        [.. MainItems.Select(set => Array.FindAll(set, item => item.Master != null)).Where(set => set.Length > 0)];
}
