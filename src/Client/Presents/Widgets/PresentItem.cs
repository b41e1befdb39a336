/*
 * Shows one row of a PresentItemList and reports taps through that list's signals, without
 * changing the item itself. The list calls Setup once for a new cell and Show whenever it is shown
 * itself, so Show must set everything that can vary between editing and confirming.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>An item of a gift or an offer, with its count and its price.</summary>
public sealed class PresentItem : Component
{
    [FromTemplate] CommonItem itemIcon = null!;
    [FromTemplate] Label itemName = null!;
    [FromTemplate] Q7Image typeIcon = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;
    [FromTemplate] Label ownText = null!;
    [FromTemplate] Label cntText = null!;
    [FromTemplate] Image cntBg = null!;
    [FromTemplate] Color editColor;
    [FromTemplate] Color confirmColor;
    [FromTemplate] Node priceFrame = null!;
    [FromTemplate] Label priceText = null!;
    [FromTemplate] Node bonusIcon = null!;
    [FromTemplate] Node campaignIcon = null!;
    [FromTemplate] Q7Button increaseButton = null!;
    [FromTemplate] Q7Button decreaseButton = null!;

    public string ItemId => itemIcon.ItemId;

    /// <summary>
    /// Subscribes to the buttons, so a second call on the same cell would raise each step twice.
    /// </summary>
    public void Setup(PresentItemInfo item, PresentItemList list)
    {
        itemIcon.Setup(item.Master, list.Tapped.Raise, Size.X128);
        itemIcon.SetFunctions(onDelete: list.Deleted.Raise);
        itemName.Text = item.Master.Name;
        itemTypeIcons.Show(typeIcon, item.Master.Type);
        increaseButton.Clicked.Subscribe(_ => list.Increased.Raise(ItemId)).AddTo(this);
        decreaseButton.Clicked.Subscribe(_ => list.Decreased.Raise(ItemId)).AddTo(this);
    }

    public void Show(PresentItemInfo item, PriceInfo? price, bool isEditable)
    {
        itemIcon.SetOptions(ItemShow.Background, isEditable ? ItemShow.DeleteButton : ItemShow.None);
        ownText.Node.Active = item.OwnCount != null;
        // A null count hides the label, and a negative one reads as 0.
        ownText.Text = $"所持数：{Math.Max(0, item.OwnCount ?? 0)}個";

        cntText.Text = isEditable ? $"{item.Count}" : $"{item.Count}個";
        cntBg.Color = isEditable ? editColor : confirmColor;
        increaseButton.Node.Active = decreaseButton.Node.Active = isEditable;
        // With 5 owned and 1 kept back, the limit is 4: at 4 only decreasing works, and at 1 only
        // increasing.
        increaseButton.Interactable = item.Count < item.UsableMaxCount;
        decreaseButton.Interactable = item.Count > PresentItemInfo.MinCount;

        // Without a price, as while the model's Prices is empty after a change, the frame and both
        // discount icons hide.
        priceFrame.Active = price != null;
        priceText.Text = $"{price?.Price}";
        bonusIcon.Active = price?.DiscountIcon == DiscountIcon.MonthBonus;
        campaignIcon.Active = price?.DiscountIcon == DiscountIcon.Campaign;
    }
}
