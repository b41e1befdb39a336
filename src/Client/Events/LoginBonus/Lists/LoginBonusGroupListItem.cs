/*
 * Shows one gift box item as a row: thumbnail, rarity, type and name come from its master entry,
 * the amount from the caller, and a tap hands the item's id to the callback that
 * LoginBonusGroupListLayer passes on.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>An item of a cell's gift box. A tap asks for its detail.</summary>
public sealed class LoginBonusGroupListItem : Component
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7Image thumb = null!;
    [FromTemplate] Q7Image rarityIcon = null!;
    [FromTemplate] Q7Image typeIcon = null!;
    [FromTemplate] Label itemNameLabel = null!;
    [FromTemplate] Label amountLabel = null!;
    [FromTemplate] ItemRaritySpriteHolder raritySprites = null!;
    [FromTemplate] ItemTypeSpriteHolder typeSprites = null!;

    public void Setup(ClientItemMst master, int amount, Action<string> onSelectItem)
    {
        thumb.SetItemThumbnailAsync(master.Category, IconSize.S, master.Id, setNativeSize: false, variant: "");
        raritySprites.Show(rarityIcon, master.Rarity);
        typeSprites.Show(typeIcon, master.Type);
        itemNameLabel.Text = master.Name;
        amountLabel.Text = master.Type.ShowsAmount() ? $"x{amount}" : "";
        // Each Setup adds a subscription that lasts as long as this row, so call it once per
        // spawned row.
        button.Clicked.Subscribe(_ => onSelectItem(master.Id)).AddTo(this);
    }
}
