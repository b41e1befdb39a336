namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Items;

/// <summary>What a watering or a harvest has brought, sorted by how it is presented.</summary>
public sealed class TreeRewardData
{
    public bool IsLevelup { get; set; }
    public EventItemData? EventItem { get; set; }
    public EventExpItemData? EventExpItem { get; set; }
    public UserItemData? Fruit { get; set; }
    public UserActionReward Reward { get; } = new();

    /// <summary>Takes in another action's result. Where only one can be shown, this one's stays.</summary>
    public void Marge(TreeRewardData other)
    {
        IsLevelup |= other.IsLevelup;
        EventItem ??= other.EventItem;
        EventExpItem ??= other.EventExpItem;
        Fruit ??= other.Fruit;
        Reward.Marge(other.Reward);
    }
}
