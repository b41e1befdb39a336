/*
 * Adds a request button to the shared row.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A player who was found or is recommended.</summary>
public sealed class FriendListLayoutItemSearch : FriendListLayoutItem
{
    [FromTemplate] Q7Button requestButton = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(requestButton, FriendActionType.Request)];

    /// <summary>
    /// The button goes as soon as the relation becomes Friend, even while the row is in view, and
    /// comes back for other statuses; Binding ends this before the next player.
    /// </summary>
    protected override void Show(LayoutData data) =>
        data.User.Relation.Status.Subscribe(status => requestButton.Node.Active = status != FriendStatus.Friend).AddTo(Binding);
}
