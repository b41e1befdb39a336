namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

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

    /// <summary>Shows the counters of running events as they stood before.</summary>
    public void PrepareEventTabs(GlobalHeader header, ITrailTargetHolder scene, IItemMasterHolder items)
    {
        var isTourPoint = EventExpItem is { } exp && items.GetItemType(exp.ExpItemId) == ItemType.EventBivarsTourPoint;
        header.EventTab.SetOptions(EventItem, scene, useEffector: true, enableTrail: true);
        header.EventExpTab.SetOptions(EventExpItem, scene, useEffector: true, enableTrail: true, useExpItemAsIcon: isTourPoint);
    }

    public void RunEventTabs(GlobalHeader header)
    {
        header.EventTab.SetValue(EventItem, isInstant: false);
        header.EventExpTab.SetValue(EventExpItem, isInstant: false);
    }

    /// <summary>The fruit, then the new level or the goods, then the tickets. Ends when the player has seen them all.</summary>
    public async Task PresentAsync(ItemGetAnimationService presenter, bool showAttention, CancellationToken token)
    {
        await Callbacks.WaitAsync(done => presenter.ShowFruit(Fruit, showAttention, done), token);
        await Callbacks.WaitAsync(done => presenter.ShowReward(IsLevelup, Reward.List, done), token);
        await Callbacks.WaitAsync(done => presenter.PlayGet(Reward.EventTickets, done, canGotoShop: true), token);
    }
}
