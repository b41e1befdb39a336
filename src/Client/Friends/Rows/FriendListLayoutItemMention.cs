/*
 * Adds a select button to the shared row, and an icon that shows only when the bound player's note
 * data has IsOwner set, so Note must be present.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A player whom a comment may mention.</summary>
public sealed class FriendListLayoutItemMention : FriendListLayoutItem
{
    [FromTemplate] Q7Button selectButton = null!;
    [FromTemplate] Node ownerIcon = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(selectButton, FriendActionType.PeloraNoteMention)];

    protected override void Show(LayoutData data) => ownerIcon.Active = data.Note!.IsOwner;
}
