/*
 * Adds two answer buttons and the age of the request to the shared row; the base class subscribes
 * both buttons once and calls Show again for each player bound.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A request to answer.</summary>
public sealed class FriendListLayoutItemAccepting : FriendListLayoutItem
{
    [FromTemplate] Q7Button acceptButton = null!;
    [FromTemplate] Q7Button rejectButton = null!;
    [FromTemplate] Label requestTime = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons =>
        [(acceptButton, FriendActionType.Accept), (rejectButton, FriendActionType.Reject)];

    protected override void Show(LayoutData data) => requestTime.Text = TimeExtention.FormatTimeAgo(data.CreateTime);
}
