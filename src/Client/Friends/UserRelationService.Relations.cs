/*
 * Takes the steps between the player and another one, from a request to a block. A flow first asks
 * where the step needs consent, then calls friendListModel, and on success changes the shared
 * Relation of that code, which the views follow. Steps that part the two also drop the tag, and
 * raise a signal once the relation has changed. Lifting a block or accepting a request fetches the
 * relation anew, as the client can't work out all of it.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

// Requests, friendships, hiding (Block) and blocking (LockDown). The relation follows once the server has taken the step.
partial class UserRelationService
{
    public void FriendRequestForVisit(string code, string userName) => Start(FriendRequestAsync(code, userName, toast: true));

    public void FriendRequestAcceptForVisit(string code) => Start(FriendRequestAcceptAsync(code));

    /// <summary>False when the server didn't take the answer.</summary>
    public Task<bool> TryRespondInvitation(string code, bool isAccept) => friendListModel.RespondInvitationAsync(code, isAccept);

    async Task FriendRequestAsync(string code, string userName, bool toast)
    {
        if (!Service.Tutorial.PassMission(QuestTask.FriendRequest)) return;
        // The order of the two halves matters: a refused question ends the flow before anything is
        // sent.
        if (!await AskAsync($"{userName}さんに\nフレンド申請しますか？") || !await friendListModel.RequestAsync(code).WaitAsync(Gone)) return;
        await profileModel.FriendRequestAsync(code).WaitAsync(Gone);
        Service.QuestNotice.CheckProgress();
        if (toast) Service.Header.AddToast(ToastType.Check, "フレンド申請しました");
    }

    async Task FriendRequestCancelAsync(string code)
    {
        if (await friendListModel.RequestCancelAsync(code)) Relation.With(code).End();
    }

    async Task FriendRequestAcceptAsync(string code)
    {
        if (!await friendListModel.RequestAcceptAsync(code).WaitAsync(Gone)) return;

        // Changed at once, so that the views needn't wait for the renewal that follows.
        Relation.With(code).Befriend();
        // Only the server knows whether the day's yells have all been sent.
        await Relation.RenewAsync(Network, code);
    }

    async Task FriendRequestRejectAsync(string code)
    {
        if (await friendListModel.RequestRejectAsync(code)) Relation.With(code).End();
    }

    async Task DeleteFriendAsync(string code, string nickname)
    {
        // Returns no answer to check. A player who declines cancels the flow here, so the lines
        // below run only after consent.
        await OpenConfirmAsync(nickname, PopupContentType.DeleteFriend);
        if (!await friendListModel.DeleteAsync(code)) return;
        // Must come before the relation changes, because it reads the tag from there.
        EndTag(code);
        Relation.With(code).End();
        // Raised last, so that listeners find the friendship already ended.
        parting.Raise(code);
    }

    async Task BlockUserAsync(string code, string userName)
    {
        await OpenConfirmAsync(userName, PopupContentType.Block);
        if (!await friendListModel.BlockUserAsync(code).WaitAsync(Gone)) return;
        EndTag(code);
        Relation.With(code).Block();
        blockUser.Raise(code);
    }

    async Task LockDownUserAsync(string code, string userName)
    {
        await OpenConfirmAsync(userName, PopupContentType.LockDown);
        if (!await friendListModel.LockDownAsync(code).WaitAsync(Gone)) return;
        EndTag(code);
        Relation.With(code).LockDown();
        // The same signal as for hiding; listeners get the code, not which of the two it was.
        blockUser.Raise(code);
    }

    /// <summary>Only friends in view carry tags. One that was to be saved for this player would be refused, with all the others.</summary>
    void EndTag(string code)
    {
        // Takes the friend out of the tag known to friendTagModel. UnBlockUserAsync does the
        // reverse.
        friendTagModel.Unregist(Relation.With(code).Tag.Value);
        Friend.ForgetTagChange(code);
    }

    async Task UnBlockUserAsync(string code, string userName)
    {
        if (!await AskAsync($"{userName}さんの\n非表示を解除しますか？") || !await friendListModel.UnBlockUserAsync(code)) return;
        Relation.With(code).UnBlock();
        // The tag to register is the one the server gives back, so nothing is registered when the
        // renewal fails.
        if (await Relation.RenewAsync(Network, code)) friendTagModel.Regist(Relation.With(code).Tag.Value);
    }

    async Task UnLockDownUserAsync(string code, string userName)
    {
        if (await AskAsync($"{userName}さんの\nブロックを解除しますか？") && await friendListModel.UnLockDownAsync(code))
            Relation.With(code).IsLockDown.Value = false;
    }

    /// <summary>
    /// The argument is awaited before the call is made, so a cancelled popup sends no report. The
    /// popup's answer is the reason.
    /// </summary>
    async Task ReportUserAsync(string code) =>
        await friendListModel.SendReportAsync(code, await OpenConfirmAsync(nickname: "", PopupContentType.Report));

    /// <summary>The question holds another player's name, which must not be read as markup.</summary>
    async Task<bool> AskAsync(string message)
    {
        var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
        popup.UsePlainBody();
        return await popup.ConfirmAsync(title: "", message);
    }

    /// <summary>Ends as cancelled unless the player confirms.</summary>
    async Task<ReportReasonType> OpenConfirmAsync(string nickname, PopupContentType kind)
    {
        // A kind passed here needs its entry in PopupTextDict. The nickname is put in front of the
        // title, and an empty one leaves the title alone. Only the report makes use of the
        // returned reason.
        var (title, body, ok, cancel) = FriendDefines.PopupTextDict[kind];
        var popup = await OpenAsync<FriendPopupLayer>();
        return await popup.AnswerAsync<ReportReasonType>(answer =>
            popup.Setup(nickname + title, body, ok, cancel, answer, isReport: kind == PopupContentType.Report));
    }
}
