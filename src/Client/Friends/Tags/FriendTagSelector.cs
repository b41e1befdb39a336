/*
 * Lists the tags with one entry for no tag, and lets the player move the selection before applying
 * it. Setup stores the callbacks and builds the entries; the buttons, subscribed in OnCreate, call
 * whatever was stored last. A press on an entry changes only the sheet, and onSelect gets the tag
 * when apply is pressed.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Picks the tag of one friend.</summary>
[Screen(SubLayerType.FriendTagSelect, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FriendTagSelector : AbstractSubLayer
{
    [FromTemplate] FriendTagSelectItem itemTemplate = null!;
    [FromTemplate] Q7Button applyButton = null!;
    [FromTemplate] Q7Button openTagEditButton = null!;

    FriendTagID currentTag;
    Action? openTagEdit;
    Action<FriendTagID>? onSelect;

    public void Setup(
        FriendTagID defaultTag, IEnumerable<(FriendTagID Tag, string Name)> names, Action openTagEdit, Action<FriendTagID> onSelect)
    {
        this.openTagEdit = openTagEdit;
        this.onSelect = onSelect;
        // The entry without a tag comes last, so that a friend's tag can also be taken off.
        var items = itemTemplate.Repeat(names.Append((Tag: FriendTagID.TagNone, Name: "")));
        foreach (var (item, (tag, name)) in items) item.Setup(tag, name, () => Select(tag));
        Select(defaultTag);

        void Select(FriendTagID chosen)
        {
            currentTag = chosen;
            // Applying is possible only for a real change: going from the friend's tag to another
            // enables the button, and going back disables it again.
            applyButton.Interactable = chosen != defaultTag;
            foreach (var (item, (tag, _)) in items) item.Selected = tag == chosen;
        }
    }

    protected override void OnCreate()
    {
        applyButton.Clicked.Subscribe(_ => onSelect?.Invoke(currentTag)).AddTo(this);
        openTagEditButton.Clicked.Subscribe(_ => openTagEdit?.Invoke()).AddTo(this);
        // Both buttons also close the sheet; their callbacks are subscribed ahead of this.
        Observable.Merge(applyButton.Clicked, openTagEditButton.Clicked).Subscribe(_ => Close()).AddTo(this);
    }
}
