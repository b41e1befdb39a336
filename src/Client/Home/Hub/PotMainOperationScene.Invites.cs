/*
 * Creates the handlers for sharing and for invitations and links the latter with the friends' side
 * of content. An invitation arrives from UserRelation, is shown by userInviteHandler, and its
 * answer returns through RespondInvitationAsync. CreateInviteHandlers must run before either field
 * is used and after content is set.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Invites;
using Varnel.Ostrel.Proto;

// Joins the invitation campaign and the friends' lists, which show who has invited whom.
partial class PotMainOperationScene
{
    SnsHandler snsHandler = null!;
    UserInviteHandler userInviteHandler = null!;

    void CreateInviteHandlers()
    {
        snsHandler = new SnsHandler(AppHandlers).AddTo(disposables);
        userInviteHandler = new UserInviteHandler(AppHandlers).AddTo(disposables);
        userInviteHandler.OpenFriendListObservable.Subscribe(OpenFriend).AddTo(disposables);
        content.UserRelation.UpdateInviteesNumObservable
            .Subscribe(count => userInviteHandler.UpdateInviteesNum(count.Completed, count.Pending)).AddTo(disposables);
        content.UserRelation.ReceiveInvitationObservable.SubscribeFlow(ReceiveInvitationAsync).AddTo(disposables);
    }

    /// <summary>
    /// Binds the inviter's code to the callback, so the handler has to supply just the choice.
    /// </summary>
    Task ReceiveInvitationAsync((FriendUserInfo User, IReadOnlyList<Reward> Rewards) invitation) => userInviteHandler
        .ReceiveInvitationAsync(invitation.User, invitation.Rewards, accepts => RespondInvitationAsync(invitation.User.MyCode, accepts));

    /// <summary>False if the answer came too late or didn't reach the server.</summary>
    async Task<bool> RespondInvitationAsync(string mycode, bool isAccept)
    {
        // A strict comparison in Unix milliseconds: an answer at the very limit is still sent.
        if (content.Friend.GetReceiveInvitationLimit < TimeUtility.GetCurrentUnixTimestampMillis())
        {
            await NotifyAsync(title: "", "招待期間が終了しました", layer: LayerType.Middle);
            await UserModel.Notice.RemoveAsync(NoticeType.InviteReceive);
            content.Friend.Close();
            return false;
        }
        // Ends as cancelled if the scene goes during the wait.
        if (!await content.UserRelation.TryRespondInvitation(mycode, isAccept).WaitAsync(Gone)) return false;

        if (isAccept) content.Friend.Close();
        return true;
    }
}
