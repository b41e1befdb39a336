/*
 * Fills one stand with the prize's amount, picture and item cell, and answers a tap with the whole
 * ItemAmount.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>A prize on its stand.</summary>
public sealed class EventTicketLineupLayoutCellItem : Component
{
    [FromTemplate] ItemCell item = null!;
    [FromTemplate] Q7RawImage standImage = null!;
    [FromTemplate] Label amountLabel = null!;

    public void Setup(ItemAmount prize, string standUrl, Action<ItemAmount> onSelect)
    {
        var master = prize.Master;
        amountLabel.Text = $"×{prize.Amount}";
        // The text is set in any case, but stays hidden for the category Function.
        amountLabel.Node.Active = master.Category != ItemCategory.Function;
        standImage.SetTextureAsync(standUrl, setNativeSize: true);
        // A gacha ticket goes to the cell without its master's rarity.
        var rarity = master.Category == ItemCategory.GachaTicket ? ItemRarity.None : master.Rarity;
        item.Setup(master.Id, master.Category, rarity, master.Attributes, onSelect: _ => onSelect(prize));
    }
}
