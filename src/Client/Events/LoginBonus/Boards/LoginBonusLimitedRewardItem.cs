/*
 * Fills one card of a limited board from its CellInfo: a cell with exactly one item shows its
 * thumbnail and amount, any other count spawns a gift box and opens the detail area to taps. Setup
 * keeps the cell, and LoginBonusScene reads it back when a tap has hit the card, to list what the
 * box holds.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>A day's card on a limited board: its one item, or a gift box that can be looked into.</summary>
public sealed class LoginBonusLimitedRewardItem : Component
{
    [FromTemplate] Label number = null!;
    [FromTemplate] ItemIconSprite thumbnail = null!;
    [FromTemplate] Node bgNormal = null!;
    [FromTemplate] Node bgRare = null!;
    [FromTemplate] Node bgSpecial = null!;
    [FromTemplate] Label amount = null!;
    [FromTemplate] Node boxParent = null!;
    [FromTemplate] RectHolder rectDetail = null!;

    public CellInfo CellInfo { get; private set; } = new();

    public void Setup(CellInfo cell, Node boxTemplate)
    {
        CellInfo = cell;
        number.Text = $"{cell.CellNo}日目";
        bgNormal.Active = cell.CellType == LoginBonusDef.RewardTypeNormal;
        bgRare.Active = cell.CellType == LoginBonusDef.RewardTypeRare;
        bgSpecial.Active = cell.CellType == LoginBonusDef.RewardTypeSpecial;
        thumbnail.Node.Active = cell.CelItems.Count == 1;
        // An empty cell takes the box branch too, and its text then counts 0 items.
        rectDetail.Node.Active = cell.CelItems.Count != 1;
        if (cell.CelItems is [var item])
        {
            thumbnail.SetItemThumbnailAsync(IconSize.S, item.CellItemId, setNativeSize: false);
            amount.Text = $"<size=20>x</size>{item.CellItemCount.ToGrouped()}";
            return;
        }

        boxTemplate.Spawn(boxParent);
        amount.Text = $"{cell.CelItems.Count}<size=20>個入り</size>";
    }

    /// <summary>
    /// The Active check keeps a single-item card from claiming a tap that falls on its hidden
    /// detail area.
    /// </summary>
    public bool IsHitDetail(Camera camera, Vector2 screenPoint) => rectDetail.Node.Active && rectDetail.IsHit(camera, screenPoint);
}
