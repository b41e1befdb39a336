/*
 * Fills a calendar cell from its CellInfo in one call: the number and its background follow from
 * the cell itself, the rest from its first item, which goes to one of two thumbnails.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>A day to come on the calendar board. Clothes and furniture show large and without an amount.</summary>
public sealed class LoginBonusRewardItem : Component
{
    [FromTemplate] Label number = null!;
    [FromTemplate] ItemIconSprite imageThumbnail = null!;
    [FromTemplate] ItemIconSprite imageDecoItemThumbnail = null!;
    [FromTemplate] Node bgNumberNormal = null!;
    [FromTemplate] Node bgNumberRare = null!;
    [FromTemplate] Label amount = null!;
    [FromTemplate] Node bgReward = null!;

    public void Setup(CellInfo cell)
    {
        number.Text = $"{cell.CellNo}";
        bgNumberNormal.Active = cell.CellType == LoginBonusDef.RewardTypeNormal;
        bgNumberRare.Active = cell.CellType == LoginBonusDef.RewardTypeSpecial;
        // Items after the first are not shown; without any, thumbnails and amount stay as the
        // template has them.
        if (cell.CelItems is not [var item, ..]) return;

        // The last letter of the id decides: F or P picks the decoration thumbnail, any other
        // ending or an empty id the usual one.
        var isDecoration = item.CellItemId is [.., 'F' or 'P'];
        imageDecoItemThumbnail.Node.Active = isDecoration;
        imageThumbnail.Node.Active = bgReward.Active = amount.Node.Active = !isDecoration;
        (isDecoration ? imageDecoItemThumbnail : imageThumbnail).SetItemThumbnailAsync(IconSize.S, item.CellItemId, setNativeSize: false);
        amount.Text = $"x{item.CellItemCount.ToGrouped()}";
    }
}
