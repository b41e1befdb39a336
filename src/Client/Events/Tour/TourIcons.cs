namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>How all lists of the tour show an item.</summary>
static class TourIcons
{
    /// <param name="label">In place of the quantity.</param>
    public static void ShowReward(this CommonItem icon, ItemAmount reward, bool isLocked, Action<RewardTap> onSelect, string? label = null)
    {
        var (master, qty) = reward;
        icon.Setup(master, id => onSelect(new(id, qty, isLocked)), Size.X128);
        icon.SetOptions(
            ItemShow.Background,
            isLocked ? ItemShow.GrayOut : ItemShow.None,
            master.Category == ItemCategory.GachaTicket ? ItemShow.HideRarity : ItemShow.None);
        if (master.Type != ItemType.EventBivarsTourExpUp) icon.SetLabels(label ?? $"x{qty}");
    }
}
