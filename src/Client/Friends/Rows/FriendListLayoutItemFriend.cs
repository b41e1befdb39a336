/*
 * Adds a visit button to the shared row, with the care state of the bound friend.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A friend to visit.</summary>
public sealed class FriendListLayoutItemFriend : FriendListLayoutItem
{
    [FromTemplate] CareButton visitButton = null!;

    /// <summary>
    /// Initialize sets ListType before it reads this, so a row of the Tree list asks for
    /// TreeFriendVisit and other lists for FriendVisit.
    /// </summary>
    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons =>
        [(visitButton.Button, ListType == FriendListType.Tree ? FriendActionType.TreeFriendVisit : FriendActionType.FriendVisit)];

    protected override void Show(LayoutData data) => visitButton.Show(data.Care!);
}
