namespace Varnel.Ostrel.Friends;

/// <summary>
/// A row with one button, whose meaning its template gives: withdrawing, unhiding, unblocking, picking, going to a stall.
/// </summary>
public sealed class FriendListLayoutItemSingle : FriendListLayoutItem
{
    [FromTemplate] Q7Button actionButton = null!;
    [FromTemplate] FriendActionType action;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(actionButton, action)];
}
