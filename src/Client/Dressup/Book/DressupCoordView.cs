/*
 * Shows saved outfits below an optional group heading, and can be hidden and shown again without
 * being closed. Show and Hide both finish a slide that still plays before they change the grid.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>The outfit book: all of it, or one group under its name.</summary>
[Screen(SubLayerType.DressupCoord, LayerType.Back)]
public sealed class DressupCoordView : AbstractCoordCloset
{
    [FromTemplate] Box groupNameRect = null!;
    [FromTemplate] Label groupNameTxt = null!;

    /// <param name="groupName">Null for the whole book.</param>
    public void Show(IReadOnlyList<DisplayCoordItem> items, int direction, float scrollPositionY, string? groupName)
    {
        Node.Active = true;
        groupNameRect.Active = groupName != null;
        groupNameTxt.Text = groupName ?? "";
        // With a height of 60 and OffsetMax.Y at -10 this gives 60 + 20 = 80, so the gap above the
        // heading is repeated below it.
        var topOffset = groupName == null ? 0 : groupNameRect.Rect.Height - 2 * groupNameRect.OffsetMax.Y;
        // Only a newly created grid takes topOffset; a refill with direction 0 keeps its old one.
        UpdateListWithTopOffset(items, direction, scrollPositionY, topOffset: topOffset);
        CurrentLayout!.NoCoordHint.Active = groupName == null;
    }

    public void Hide()
    {
        UpdateListWithTopOffset([], direction: 0, scrollPositionY: 0);
        // The empty list has just turned this icon on.
        CurrentLayout!.NoItemIcon?.Active = false;
        Node.Active = false;
    }
}
