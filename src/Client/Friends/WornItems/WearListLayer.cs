/*
 * Shows the sections handed to it and passes taps on items and hearts back through two callbacks.
 * Setup must run before UpdateList, because UpdateList hands the stored callbacks on to each
 * section's bundle.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>The worn and placed items in three sections. Another player's can be wished for.</summary>
[Screen(SubLayerType.WearListLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class WearListLayer : AbstractSubLayer
{
    [FromTemplate] Node othersBackground = null!;
    [FromTemplate] WearListLayoutItemBundle sectionTemplate = null!;
    [FromTemplate] Node noItemIcon = null!;

    Action<WearListItemData> onSelectItem = null!;
    Action<string>? onCheckWish;

    protected override bool MutesAvatars => true;

    public void Setup(bool isMe, Action<WearListItemData> onSelectItem, Action<string> onCheckWish)
    {
        othersBackground.Active = !isMe;
        this.onSelectItem = onSelectItem;
        // For the player's own list the callback is dropped; its null travels down to the cells,
        // where it hides the hearts.
        this.onCheckWish = isMe ? null : onCheckWish;
    }

    public void UpdateList(IReadOnlyList<WearListLayoutItemInfo> sections)
    {
        noItemIcon.Active = sections.Count == 0;
        foreach (var (bundle, section) in sectionTemplate.Repeat(sections)) bundle.Setup(section, onSelectItem, onCheckWish);
    }
}
