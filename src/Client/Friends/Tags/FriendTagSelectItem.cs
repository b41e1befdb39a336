/*
 * Shows one choice of the picker and reports a press; the picker decides which entry is selected.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>An entry of the tag picker.</summary>
public sealed class FriendTagSelectItem : Component
{
    [FromTemplate] FriendTagItem tagItem = null!;
    [FromTemplate] Node noneObject = null!;
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Q7Button selectButton = null!;
    [FromTemplate] Node onObject = null!;

    /// <summary>
    /// The node's own active state is the only record of the selection.
    /// </summary>
    public bool Selected { get => onObject.Active; set => onObject.Active = value; }

    public void Setup(FriendTagID tag, string name, Action onSelect)
    {
        nameLabel.Text = name;
        noneObject.Active = tag == FriendTagID.TagNone;
        // For TagNone the chip hides itself, and noneObject, switched on above, takes its place.
        tagItem.Setup(tag);
        selectButton.Clicked.Subscribe(_ => onSelect()).AddTo(this);
    }
}
