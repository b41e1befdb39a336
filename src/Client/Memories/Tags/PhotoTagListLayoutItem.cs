/*
 * Shows the tag at a given index of its list and raises it on the list's Selected when pressed;
 * Initialize must precede UpdateData, which reads the list.
 */
namespace Varnel.Ostrel.Memories;

/// <summary>The row of an official tag.</summary>
public sealed class PhotoTagListLayoutItem : Component, IListItem
{
    [FromTemplate] PhotoTagItem item = null!;

    PhotoTagListLayout list = null!;

    public void Initialize(PhotoTagListLayout owner)
    {
        list = owner;
        item.Selected.Subscribe(list.Selected.Raise).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        item.UpdateTag(list.Tags[index]);
        return true;
    }
}
