/*
 * Sends and collects yells, sends likes, and opens the wear list for a visit. The public methods
 * start the private flows, which the profile and friend list dispatchers also use, with other
 * choices for the toast. A flow ends early when its model reports a failure; received yells are
 * passed to friendListModel before Friend refreshes its status.
 */
namespace Varnel.Ostrel.Friends;

// Yells, likes, and the other buttons of a visit.
partial class UserRelationService
{
    /// <summary>In a visit the toast waits for the button's effect.</summary>
    const double VisitToastDelay = 0.8;

    public void SendVoziYellForVisit(string code) => Start(SendVoziYellAsync(code, toast: true, VisitToastDelay));

    /// <param name="onFailure">Lets the button come back when the like wasn't taken.</param>
    public void SendLikeForVisit(string code, Action? onFailure = null) => Start(SendLikeAsync(code, onFailure));

    public void OpenWearListForVisit(string code) => Start(OpenWearListAsync(code));

    /// <summary>After a purchase, which may let the player send more yells.</summary>
    public void RenewYells()
    {
        Friend.RenewYells();
        Start(profileModel.RenewYellsAsync());
    }

    async Task SendVoziYellAsync(string code, bool toast, double toastDelay = 0)
    {
        // Played before the server answers, so it is heard even if the yell isn't taken.
        sound.PlaySystemSe(SeType.VoziYellSend.ToName());
        if (await yellModel.SendYellAsync(code).WaitAsync(Gone) is not { SendStatus: var status }) return;
        if (!toast) return;

        await Wait.Seconds(toastDelay, Gone);
        // Shows what is left of the day: with a limit of 10 and 3 sent, it reads 7/10.
        Service.Header.AddToast(ToastType.VoziYell, $"zuエールを送りました\n本日あと {status.SendLimit - status.SendTotal}/{status.SendLimit}");
    }

    async Task RecvVoziYellAsync(string yellId)
    {
        if (await yellModel.ReceiveYellAsync(yellId) is not { } reply) return;
        friendListModel.RecvYell(yellId, reply.CanReturn);
        // Comes after the list model has taken the yell in, so that the status is drawn from the
        // new state.
        Friend.UpdateYellStatus();
    }

    async Task BulkRecvVoziYellAsync()
    {
        if (await yellModel.ReceiveYellBulkAsync() is not { } reply) return;
        friendListModel.RecvYells(reply.ReceiveVoziList.ReceiveInfoList);
        Friend.UpdateYellStatus();
        await NotifyAsync(title: "", reply.Message, face: PopupFace.Glad);
    }

    async Task SendLikeAsync(string code, Action? onFailure)
    {
        sound.PlaySystemSe(SeType.VoziYellSend.ToName());
        if (!await likeModel.SendLikeAsync(code).WaitAsync(Gone))
        {
            // Reached when the server refuses, not when the service ends during the wait.
            onFailure?.Invoke();
            return;
        }

        // The flag is kept in LocalData, so the popup opens for the first like only. The toast
        // follows in either case.
        if (!LocalData.GetBool(LocalSaveKey.SentLike))
        {
            Like.OpenFirstLikePopup();
            LocalData.SetBool(LocalSaveKey.SentLike, true);
        }
        await Wait.Seconds(VisitToastDelay, Gone);
        Service.Header.AddToast(ToastType.SendLike, "いいねを送りました");
    }

    /// <summary>
    /// A profile that couldn't be loaded arrives as null, and Open then does nothing.
    /// </summary>
    async Task OpenWearListAsync(string code) => wearList.Open(await profileModel.LoadProfileAsync(code).WaitAsync(Gone));
}
