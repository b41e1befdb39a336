namespace Varnel.Ostrel.Friends;

/// <summary>A player who was found or is recommended.</summary>
public sealed class FriendListLayoutItemSearch : FriendListLayoutItem
{
    [FromTemplate] Q7Button requestButton = null!;
    [FromTemplate] Node friendMark = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(requestButton, FriendActionType.Request)];

    protected override void Show(LayoutData data)
    {
        requestButton.Node.Active = !data.User.IsFriend;
        friendMark.Active = data.User.IsFriend;
    }
}
