/*
 * Turns the state of one list entry into the marks around an item's picture. Nothing is watched
 * here, so a later change to the entry shows only after UpdateInfo is called again.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Inventory;

/// <summary>An item's picture with the layout editor's marks.</summary>
public sealed class PotLayoutItemCell : ItemCell
{
    [FromTemplate] Node selectFrame = null!;
    [FromTemplate] Node sample = null!;
    [FromTemplate] Node get = null!;
    [FromTemplate] Node favoriteIcon = null!;
    [FromTemplate] Node presentItemText = null!;

    public void UpdateInfo(LayoutDisplayItem item)
    {
        selectFrame.Active = item.Equipped && item.EnableFrame;
        sample.Active = item.IsSample;
        // An offered item that the player already owns carries both marks: IsSample with a
        // HaveCount of 2 shows sample and get.
        get.Active = item.IsSample && item.IsGet;
        favoriteIcon.Active = item.IsFavorite && item.IsGet && !item.IsSample;
        presentItemText.Active = item.IsSample && item.IsPresentItem;
    }
}
