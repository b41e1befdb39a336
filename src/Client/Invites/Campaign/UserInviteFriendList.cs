namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>A plain list of players, each to choose or to visit.</summary>
[Screen(LayerStyle.Page)]
public sealed class UserInviteFriendList : AbstractSubLayer
{
    [FromTemplate] UserInviteFriendListItem rowTemplate = null!;
    [FromTemplate] Column contentRoot = null!;
    [FromTemplate] Node noDataObj = null!;

    /// <summary>The actions get the player's code.</summary>
    public void Setup(IReadOnlyList<UserInfo> users, Action<string> onSelect, Action<string> onVisit)
    {
        contentRoot.Node.RemoveChildren();
        foreach (var user in users)
        {
            var row = rowTemplate.Spawn(contentRoot.Node);
            row.Setup(new FriendUserInfo(user), onSelect, onVisit);
        }
        noDataObj.Active = users.Count == 0;
    }
}
