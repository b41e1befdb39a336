/*
 * Fills a list row from an item and, for a sale, its proceeds. The thumbnail is a result cell that
 * shows at once, since nothing here reveals it later.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>A row in a list of received items, or of items sold at the flea market.</summary>
public sealed class LuckyBagResultItem : Component
{
    [FromTemplate] LootboxLotteryResultItem thumb = null!;
    [FromTemplate] Label itemNameLabel = null!;
    [FromTemplate] Label itemProfitLabel = null!;
    [FromTemplate] Q7Image typeIcon = null!;
    [FromTemplate] Q7Image[] attributeIcons = [];
    [FromTemplate] ItemTypeSpriteHolder itemTypeSprites = null!;
    [FromTemplate] ItemAttributeSpriteHolder itemAttributeSprites = null!;

    /// <param name="profit">What its sale has brought, if anything.</param>
    public void Setup(UserItemData item, int profit = 0)
    {
        var master = item.Master!;
        thumb.Setup(item, hide: false);
        // Starts only the sparkle of a rare or super rare item, without the pop-up that Play would
        // add.
        thumb.PlayAnimation();
        // Tickets join their name to a count text, and CurrencyVozi shows the count text alone.
        // Otherwise an amount of 3 appends "3個", and an amount of 1 leaves the bare name.
        itemNameLabel.Text = master.Category switch
        {
            ItemCategory.GachaTicket or ItemCategory.EventTicket =>
                $"{master.Name} {master.ToDetailCountString(item.Amount, includeName: false)}",
            ItemCategory.CurrencyVozi => master.ToDetailCountString(item.Amount, includeName: false),
            _ => item.Amount > 1 ? $"{master.Name} {item.Amount}個" : master.Name,
        };
        itemTypeSprites.Show(typeIcon, master.Type);
        itemAttributeSprites.Show(attributeIcons, master.Attributes);
        // The default of 0 hides the label, so its text is set but not seen.
        itemProfitLabel.Node.Active = profit >= 1;
        itemProfitLabel.Text = $"受取額：{profit.ToGrouped()}zu";
    }
}
