/*
 * Connects the campaign's page and popups to UserInviteModel, which makes the server calls. Open
 * loads the status, opens the page and wires it; from then on taps on the page start the flows for
 * sending, sharing, help and claiming. The last status is kept in campaign, which those flows read
 * when they run, so a new status must be stored there as well as passed to the page.
 * ReceiveInvitationAsync needs no page, and its caller supplies the server call.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>
/// Runs the invitation campaign: sending a bonus to a new player, claiming rewards for that, and answering an invitation.
/// </summary>
public sealed class UserInviteHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    readonly UserInviteModel model = new(handlers.UserModel.Account.Mycode, handlers.Network);
    readonly Signal<FriendListType> openFriendList = new();
    UserInviteLayer? inviteLayer;
    InviteStatus campaign = new();

    public Observable<FriendListType> OpenFriendListObservable => openFriendList;

    public void Open() => OpenCampaignAsync().Forget(Gone);

    public void UpdateInviteesNum(int complete, int inviting)
    {
        model.CurrentCompleteNum.Value = complete;
        model.CurrentInvitingNum.Value = inviting;
    }

    /// <summary>Lets the player accept or refuse. Whoever closes the question, or takes a refusal back, leaves it unanswered.</summary>
    /// <param name="respond">Tells the server whether it is accepted; false if that failed.</param>
    public async Task ReceiveInvitationAsync(FriendUserInfo inviter, IReadOnlyList<Reward> rewards, Func<bool, Task<bool>> respond)
    {
        // The rewards of an accepted invitation are added only after respond has returned true. A
        // refusal needs a second yes before the server hears of it.
        if (await SelectReceiveAsync(inviter, rewards))
        {
            if (await respond(true)) PlayGetRewardAnimation(rewards, onFinish: null);
        }
        else if (await ConfirmRefuseInvitationAsync(inviter) && await respond(false))
        {
            Service.Header.AddToast(ToastType.None, "招待ボーナスを受け取りませんでした", ToastTag.RefuseInvitation);
        }
    }

    async Task OpenCampaignAsync()
    {
        if (await model.GetUserInviteStatusAsync().WaitAsync(Gone) is not { } status) return;

        var layer = await OpenAsync<UserInviteLayer>();
        // OpenAsync can return the page that is already wired; wiring it again would run each flow
        // twice for one tap.
        if (layer != inviteLayer) Wire(layer);
        layer.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.VoziAndZorido);
        layer.Setup(campaign = status);
        await UserModel.Notice.RemoveAsync(NoticeType.InviteClear);
    }

    /// <summary>The next campaign takes the place of one that has ended. Without any the page closes.</summary>
    async Task RenewAsync(UserInviteLayer layer)
    {
        if (await model.GetUserInviteStatusAsync().WaitAsync(layer.Gone) is { } status) layer.Setup(campaign = status);
        else layer.Close();
    }

    void Wire(UserInviteLayer layer)
    {
        inviteLayer = layer;
        model.CurrentCompleteNum.Subscribe(layer.Rewards.UpdateProgress).AddTo(layer);
        model.CurrentInvitingNum.Subscribe(layer.Rewards.ShowInviting).AddTo(layer);
        layer.SendInviteObservable.SubscribeFlow(OpenSendInviteConfirmAsync).AddTo(layer);
        // The campaign is read at the tap, not here, so a renewed one opens its own notice.
        layer.OpenHelpInviteObservable.SubscribeFlow(() => OpenWebViewAsync(campaign.NoticeUrl)).AddTo(layer);
        layer.ShareObservable.Subscribe(_ => SnsShare()).AddTo(layer);
        layer.Rewards.OpenFriendListObservable.Subscribe(_ => openFriendList.Raise(FriendListType.CompleteInvite)).AddTo(layer);
        layer.Rewards.OpenItemObservable.Subscribe(item => Service.ItemDetail.Open(item.ItemId, allowGotoShop: false)).AddTo(layer);
        layer.Rewards.GetRewardObservable.SubscribeFlow(id => PlayGetInvitationRewardAsync(layer, id)).AddTo(layer);
        // The end is checked only when a new day begins, so a campaign that ends during a day
        // stays on the page until then.
        TimeUtility.GetNewDayObservable().Where(_ => TimeUtility.GetCurrentUnixTimestampMillis() > campaign.EndDate)
            .SubscribeFlow(() => RenewAsync(layer)).AddTo(layer);
    }

    async Task OpenSendInviteConfirmAsync(string code)
    {
        if (code == model.UserMycode)
        {
            await NotifyAsync(title: "", "自分のマイコードは\n入力することができません", layer: LayerType.Middle);
            return;
        }

        // The code stays in its field.
        using var stay = Network.StayOnLostConnection();
        if (await model.CheckPossibleToSendInviteAsync(code).WaitAsync(Gone) is not { } reply) return;

        var invitee = new FriendUserInfo(reply.UserInfo);
        var popup = await OpenAsync<UserInviteConfirm>();
        popup.SetupSend(invitee, reply.CanSend);
        // A false answer skips the call. After true the popup stays open until the server has
        // replied, and may go by itself meanwhile, hence Live below.
        if (await popup.SelectButtonObservable.FirstAsync(popup.Gone) && await model.SendInviteAsync(invitee.MyCode))
            Service.Header.AddToast(ToastType.Check, "招待ボーナスを贈りました", ToastTag.InviteUser);
        popup.Live()?.Close();
    }

    async Task PlayGetInvitationRewardAsync(UserInviteLayer layer, string rewardId)
    {
        // Remembered to tell whether a new status arrives during the call or the animation. If one
        // does, rewardId may not belong to what the page now shows, so it isn't marked as
        // received.
        var claimed = campaign;
        if (await model.GetInvitationRewardAsync(rewardId).WaitAsync(Gone) is not { } rewards) return;

        // Taken before PlayGetRewardAnimation adds the items, and released only by the finish
        // callback.
        var gains = layer.Header?.Hold();
        PlayGetRewardAnimation(rewards, () =>
        {
            gains?.Dispose();
            if (campaign == claimed) layer.Live()?.Rewards.ReceiveReward(rewardId);
        });
    }

    void PlayGetRewardAnimation(IReadOnlyList<Reward> rewards, Action? onFinish)
    {
        // The rewards are stored first, and the animation plays what Upsert returns; a caller must
        // not add them again.
        var items = UserModel.OwnItem.Upsert(rewards);
        Service.ItemGetAnimation.PlayGet(items, onFinish, canGotoShop: true);
    }

    /// <summary>A desktop shares through the clipboard, which shows nothing by itself.</summary>
    void SnsShare()
    {
        // Before the first status both texts are null. They become empty here, since string.Format
        // throws on a null format.
        if (Device.Share(string.Format(model.InviteMessage ?? "", model.UserMycode), model.InviteUrl ?? "") == ShareResult.Shared)
            Service.Header.AddToast(ToastType.Check, "招待メッセージをコピーしました");
    }

    async Task OpenWebViewAsync(string url)
    {
        if (url == "") return;

        var page = await OpenAsync<WebViewPopup>(LayerType.Middle);
        page.Setup(UserModel.Account.Mycode, UserModel.Account.EncMycode, url, title: "", cleanCache: false);
    }

    async Task<bool> SelectReceiveAsync(FriendUserInfo inviter, IReadOnlyList<Reward> rewards)
    {
        var popup = await OpenAsync<UserInviteReceiveSelectLayer>();
        popup.Setup(
            inviter, rewards, Master.Item.GetOrDefault, item => Service.ItemDetail.Open(item.ItemId, item.Qty, allowGotoShop: true));
        // If the popup goes first, the wait is cancelled instead of answering false, so a closed
        // question doesn't lead on to the refusal question.
        var accepts = await popup.SelectObservable.FirstAsync(popup.Gone);
        popup.Close();
        return accepts;
    }

    async Task<bool> ConfirmRefuseInvitationAsync(FriendUserInfo inviter)
    {
        var popup = await OpenAsync<UserInviteConfirm>();
        popup.SetupReceive(inviter);
        var refuses = await popup.SelectButtonObservable.FirstAsync(popup.Gone);
        popup.Close();
        return refuses;
    }
}
