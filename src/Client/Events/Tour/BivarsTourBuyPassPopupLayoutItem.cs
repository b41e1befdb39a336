/*
 * Shows one reward in the pass offer's row: Initialize hands over the whole list and the tap
 * callback and must run before UpdateData, which picks the reward by index.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;

public sealed class BivarsTourBuyPassPopupLayoutItem : Component, IListItem
{
    [FromTemplate] CommonItem item = null!;

    IReadOnlyList<ItemAmount> rewards = [];
    Action<RewardTap> onSelect = null!;

    public void Initialize(IReadOnlyList<ItemAmount> rewards, Action<RewardTap> onSelect)
    {
        this.rewards = rewards;
        this.onSelect = onSelect;
    }

    public bool UpdateData(int index)
    {
        item.ShowReward(rewards[index], isLocked: false, onSelect);
        return true;
    }
}
