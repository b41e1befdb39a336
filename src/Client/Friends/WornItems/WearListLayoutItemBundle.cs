/*
 * Fills one section's heading and repeats the cell template for its items, wiring each icon to the
 * caller's callbacks.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Inventory;

/// <summary>One section of the worn items.</summary>
public sealed class WearListLayoutItemBundle : Component
{
    [FromTemplate] Label labelName = null!;
    [FromTemplate] Q7RawImage portrait = null!;
    [FromTemplate] Node face = null!;
    [FromTemplate] Node roomMark = null!;
    [FromTemplate] Group cellTemplate = null!;

    /// <param name="onCheckWish">Without it the items have no hearts.</param>
    public void Setup(WearListLayoutItemInfo section, Action<WearListItemData> onSelectItem, Action<string>? onCheckWish)
    {
        labelName.Text = section.UserName;
        // A section with a ThumbUrl shows the face; one without it shows the room mark instead, so
        // exactly one of the two is active.
        face.Active = section.ThumbUrl != null;
        roomMark.Active = section.ThumbUrl == null;
        portrait.SetTextureAsync(section.ThumbUrl ?? "", setNativeSize: false);
        foreach (var (cell, item) in cellTemplate.Repeat(section.Items))
        {
            var icon = cell.Node.Below<CommonItem>(sleeping: true)[0];
            icon.Setup(item.Master, _ => onSelectItem(item), Size.X128);
            // The null callback decides the look here. The wish handler below still needs its null
            // check, as it is set in both cases.
            icon.SetOptions(ItemShow.Background, onCheckWish == null ? ItemShow.None : ItemShow.WishButton);
            icon.SetFunctions(onWish: _ => onCheckWish?.Invoke(item.IdForWish));
            icon.SetProperties(item.Wished);
        }
    }
}
