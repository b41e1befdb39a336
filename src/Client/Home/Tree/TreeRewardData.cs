namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>What a watering or a harvest has brought, sorted by how it is presented.</summary>
public sealed class TreeRewardData
{
    public bool IsLevelup { get; set; }
    public EventItemData? EventItem { get; set; }
    public EventExpItemData? EventExpItem { get; set; }
    public UserItemData? Fruit { get; set; }
    public UserActionReward Reward { get; } = new();

    /// <summary>Whether something waits for the player's tap.</summary>
    public bool FillsScreen => IsLevelup || Fruit != null || Reward.List.Count > 0;

    /// <summary>They drop so often that nobody has to stop for them. Their event's page explains them.</summary>
    public IEnumerable<ItemToastData> Tickets => Reward.EventTickets.Select(ticket => new ItemToastData(ticket));

    /// <summary>Takes in another action's result. Where only one can be shown, this one's stays.</summary>
    public void Marge(TreeRewardData other)
    {
        IsLevelup |= other.IsLevelup;
        EventItem ??= other.EventItem;
        EventExpItem ??= other.EventExpItem;
        Fruit ??= other.Fruit;
        Reward.Marge(other.Reward);
    }

    /// <summary>
    /// Tells a new level and its rewards in words, and leaves the rest to be presented. Null if there is no new level.
    /// </summary>
    public string? TakeLevelup(int level)
    {
        if (!IsLevelup) return null;

        var bonus = string.Join("、", Reward.List.Where(item => item.Master != null).Select(item => Name(item.Master!, item.Amount)));
        IsLevelup = false;
        Reward.List.Clear();
        return $"Lv{level}になりました！{(bonus == "" ? "" : $"\n{bonus}をもらいました")}";

        static string Name(ClientItemMst master, int amount)
        {
            var count = master.ToDetailCountString(amount, includeName: false);
            return master.IsNamedByCount() ? count : $"{master.Name} {count}";
        }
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

    /// <summary>The fruit, then the new level or the goods. Ends when the player has seen them all.</summary>
    public async Task PresentAsync(ItemGetAnimationService presenter, bool showAttention, CancellationToken token)
    {
        await Callbacks.WaitAsync(done => presenter.ShowFruit(Fruit, showAttention, done), token);
        await Callbacks.WaitAsync(done => presenter.ShowReward(IsLevelup, Reward.List, done), token);
    }
}
