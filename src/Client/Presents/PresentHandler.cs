/*
 * Lets the player put together a gift, pay for it and send it. OpenPresentAsync loads the server's
 * settings, builds a PresentModel and hands it to a PresentLayer, whose clicks Listen wires to the
 * other methods. Sending goes from ReviewGiftAsync, which prices and checks the gift, to
 * SendGiftAsync, which asks, calls the server, books the result and closes the screen. The layer
 * holds the model and may close during an await, so later steps test it with Live(). CloseAsync
 * reports to the opener through onCloseCallback.
 */
namespace Varnel.Ostrel.Presents;

using Grpc.Core;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>
/// Runs gifts and exchanges between friends.
/// <code>content.Present.OpenPresent(new PresentSetting([(itemId, 1)]), sent => Refresh());</code>
/// </summary>
public sealed partial class PresentHandler : AbstractHandler
{
    /// <summary>Different items in one gift or offer.</summary>
    public const int MAX_ITEMNUM = 8;

    public static readonly string FullMessage = $"アイテムは最大{MAX_ITEMNUM}個まで選択できます。";

    readonly FriendHandler friendHandler;
    readonly InventoryHandler inventory;
    readonly Signal<Unit> openVoziShop = new(), updateItem = new();
    readonly Signal<string> openNoteIntersection = new();
    readonly Signal<(string Mycode, bool HideFriendButton)> openProfile = new();

    /// <summary>The latest that the server has sent.</summary>
    SettingReply setting = new();
    /// <summary>
    /// May still refer to a closed screen, so its state is read through Live().
    /// </summary>
    PresentLayer? presentLayer;
    Action<bool>? onCloseCallback;

    public PresentHandler(IAppHandlers handlers, FriendHandler friendHandler) : base(handlers)
    {
        this.friendHandler = friendHandler;
        inventory = new InventoryHandler(handlers, this).AddTo(this);
        // Waits a frame after the last addition, so that a burst of changes leads to one
        // FollowStock.
        UserModel.OwnItem.AddSubject.DebounceFrame(1).Subscribe(_ => FollowStock()).AddTo(this);
    }

    /// <summary>The player has too little Vozi.</summary>
    public Observable<Unit> OpenVoziShopObservable => openVoziShop;
    public Observable<(string Mycode, bool HideFriendButton)> OpenProfileObservable => openProfile;

    /// <summary>The player wants to read the notes exchanged with this friend.</summary>
    public Observable<string> OpenNoteIntersectionObservable => openNoteIntersection;

    /// <summary>Items have left the player, as a gift or for an exchange.</summary>
    public Observable<Unit> UpdateItemObservable => updateItem;

    bool IsNoteOpen => UserModel.Tutorial.IsOpenNote(out _);

    public void OpenPresent(IProfileData profile) => OpenPresent(new PresentSetting(new PresentSettingParams(profile)));

    /// <summary>
    /// Opens the gift screen, or fills the open one anew. What that one holds for the same friend stays, and for another only goes if the
    /// player agrees.
    /// </summary>
    /// <param name="onClose">Told once whether something was sent, after the screen has closed.</param>
    public void OpenPresent(PresentSetting preset, Action<bool>? onClose = null) => OpenPresentAsync(preset, onClose).Forget(Gone);

    /// <summary>The player has blocked somebody, who may be the one on these screens.</summary>
    public void CloseOnBlock()
    {
        friendHandler.CloseSelect();
        statusLayer.Live()?.Close();
        CloseAsync(isDonePresent: false).Forget(Gone);
        listLayer.Live()?.Close();
    }

    /// <summary>Gifts go to friends only, and open exchanges end with the friendship. What has been composed stays.</summary>
    public void UpdateOnParting(string mycode)
    {
        if (statusLayer.Live() is { } status && status.Model?.Friend.MyCode == mycode) status.Close();
        if (presentLayer.Live() is { } gift && gift.Model.Friend.MyCode == mycode)
        {
            // An empty friend makes HasFriend false, so PriceAndValidateAsync holds up the gift
            // until somebody is chosen again; the items aren't touched.
            gift.Model.Friend = new();
            gift.Setup(gift.Model, IsNoteOpen);
        }
        if (listLayer.Live()?.Lists(mycode) == true) ReloadExchangeListAsync().Forget(Gone);
    }

    /// <summary>What follows the list's closing isn't for the next scene.</summary>
    protected override void OnDispose() => listLayer.Live()?.OnCloseAction(null);

    async Task OpenPresentAsync(PresentSetting preset, Action<bool>? onClose)
    {
        const string Question = "ほかのフレンドへのギフトは\nまだ贈れていません。\nこのまま進むと\n編集内容が破棄されます。";
        if (!Service.Tutorial.PassMission(QuestTask.GiftSend)) return;

        // The player's own code counts as no friend: the items are still preset, but nobody is
        // chosen.
        var hasFriend = preset.FriendMycode != "" && preset.FriendMycode != UserModel.Account.Mycode;
        if (hasFriend) await CheckCanPresentAsync(preset.FriendMycode);
        if (!await TryLoadSettingAsync())
        {
            // A gift that is being composed below stays as it is.
            await NotifyAsync(title: "", "エラーが発生しました。", face: PopupFace.Worried);
            onClose?.Invoke(false);
            return;
        }

        var gift = new PresentModel(UserModel, Master.Item, setting);
        if (hasFriend)
            gift.Friend = new(preset.FriendMycode, preset.FriendName, preset.Pelorin1ThumUrl, preset.Pelorin2ThumUrl, preset.Badge);
        var hasRoom = true;
        // Only an unsent gift on a screen that isn't closing can be continued; otherwise the
        // preset starts afresh.
        var open = presentLayer.Live() is { IsClosing: false, Model: { IsSent: false } composed } ? composed : null;
        // TryContinue fails only when both gifts name friends and these differ. With 7 items open
        // and 2 new ones in the preset, Add takes the first with a count of 1, whatever the
        // preset's count, and returns false for lack of room for the second. A differing friend
        // leads to the question only if there are items to lose.
        if (open != null && gift.TryContinue(open)) hasRoom = gift.Add(preset.ItemIdList.Select(item => item.ItemId));
        else if (open is { Items.Count: > 0 } && !await ConfirmLossAsync(Question, "内容を破棄", "編集を続ける")) return;
        else gift.Preset(preset.ItemIdList);

        var layer = await OpenAsync<PresentLayer>();
        // A screen that was open already keeps its subscriptions, and a second Listen would make
        // each click count twice.
        if (layer != presentLayer) Listen(layer);
        presentLayer = layer;
        onCloseCallback = onClose;
        layer.Setup(gift, IsNoteOpen);
        layer.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.Vozi);
        if (!hasRoom) await NotifyAsync(title: "", FullMessage);
    }

    /// <summary>
    /// The handlers read layer.Model when they run, not now, because OpenPresentAsync can give the
    /// same screen a new model. The subscriptions end with the layer.
    /// </summary>
    void Listen(PresentLayer layer)
    {
        ListenToItems(layer.Items, () => layer.Model);
        layer.ProfileClicked.Subscribe(_ => OpenFriendProfile(layer.Model)).AddTo(layer);
        layer.NotesClicked.Subscribe(_ => OpenNoteIntersection(layer.Model)).AddTo(layer);
        layer.SelectFriendClicked.Subscribe(_ => friendHandler.OpenSelect(pick => SelectFriendAsync(layer, pick).Forget(layer.Gone)))
            .AddTo(layer);
        layer.PresentClicked.SubscribeFlow(() => ReviewGiftAsync(layer)).AddTo(layer);
        layer.ExchangeClicked.SubscribeFlow(() => ReviewProposalAsync(layer)).AddTo(layer);
        layer.SendClicked.SubscribeFlow(() => SendGiftAsync(layer)).AddTo(layer);
        layer.CloseRequested.SubscribeFlow(() => ShowReturnConfirmAndCloseAsync(layer.Model)).AddTo(layer);
        // Work counts as unsaved while the screen holds items that haven't been sent; a chosen
        // friend alone doesn't count here, though it does in ShowReturnConfirmAndCloseAsync.
        Service.Unsaved.Hold(() => layer is { IsClosing: false, Model: { IsSent: false, Items.Count: > 0 } }, ConfirmReturnAsync).AddTo(layer);
        Network.StayOnLostConnection().AddTo(layer);
    }

    /// <summary>
    /// The reply isn't read: a refusal arrives as an exception, which stops the caller before it
    /// sets the friend.
    /// </summary>
    Task CheckCanPresentAsync(string mycode) =>
        Network.CallAsync(to => new Present.PresentClient(to).CanPresentAsync(new MycodeRequest { Mycode = mycode }));

    async Task<bool> TryLoadSettingAsync()
    {
        var reply = await Network.TryCallAsync(to => new Present.PresentClient(to).SettingAsync(new Empty()), repeatable: true);
        setting = reply ?? setting;
        return reply != null;
    }

    async Task SelectFriendAsync(PresentLayer layer, FriendUserInfo pick)
    {
        // Clearing the choice needs no check. If the check throws, the former friend stays and the
        // selection isn't closed.
        if (pick.MyCode != "") await CheckCanPresentAsync(pick.MyCode);
        layer.Model.Friend = pick;
        layer.Live()?.UpdateFriend(IsNoteOpen);
        friendHandler.Close();
    }

    void OpenFriendProfile(PresentModel model)
    {
        if (model.HasFriend) openProfile.Raise((model.Friend.MyCode, HideFriendButton: true));
    }

    void OpenNoteIntersection(PresentModel model)
    {
        if (model.HasFriend) openNoteIntersection.Raise(model.Friend.MyCode);
    }

    async Task ReviewGiftAsync(PresentLayer layer)
    {
        if (await PriceAndValidateAsync(layer)) layer.ShowConfirmForm(isConfirm: true);
    }

    /// <summary>Tells the player of the first thing that is missing.</summary>
    async Task<bool> PriceAndValidateAsync(PresentLayer layer)
    {
        var gift = layer.Model;
        // Prices come first because TotalPrice is 0 while Prices is empty, and the wallet check
        // would then pass even with nothing in the wallet. The screen may close during the load.
        if (!await TryLoadPricesAsync(gift) || layer.Live() == null) return false;

        // The order is friend, items, wallet. For a total of 300, a balance of 300 passes and 299
        // opens the shop.
        if (!gift.HasFriend) await NotifyAsync(title: "", "フレンドが選ばれていません");
        else if (gift.Items.Count == 0) await NotifyAsync(title: "", "アイテムが\nひとつも選ばれていません");
        else if (UserModel.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi >= gift.TotalPrice) return true;
        else
        {
            openVoziShop.Raise(Unit.Default);
            layer.Header?.MoveFront();
        }
        return false;
    }

    async Task SendGiftAsync(PresentLayer layer)
    {
        var gift = layer.Model;
        // Built before the question, so the server gets the very items, message and price that the
        // player agrees to, even if the model changes meanwhile.
        var request = new SendPresentRequest
        {
            Mycode = gift.Friend.MyCode,
            ItemList = { gift.Items.Select(item => new SendPresentRequest.Types.ItemInfo { Id = item.Id, Cnt = item.Count }) },
            Price = gift.TotalPrice,
            Message = layer.Message,
        };
        layer.ShowMessageField(false);
        try
        {
            if (!await (await OpenAsync<PresentPopupLayer>()).AskAsync(gift.TotalPrice, isExchange: false, Gone)) return;

            await SendAsync(gift, to => new Present.PresentClient(to).SendPresentAsync(request));
            UserEventTracker.TrackEvent(UserEvent.SendPresent);
            // Reached only when the server has accepted: SendAsync rethrows a refusal, so a
            // refused gift is neither booked nor closed.
            await BookAsync(gift);
            await PlayMovieAsync();
            Service.QuestNotice.CheckProgress();
            await CloseAsync(isDonePresent: true);
        }
        finally
        {
            layer.Live()?.ShowMessageField(true);
        }
    }

    /// <summary>After a refusal the screen shows the prices that hold now: a purchase may have lowered them meanwhile.</summary>
    async Task<T> SendAsync<T>(PresentModel model, Func<CallInvoker, AsyncUnaryCall<T>> call) where T : class
    {
        try
        {
            // This ends before the catch body runs, so the reload of prices isn't covered by it. A
            // dropped connection doesn't match the filter and goes straight to the caller.
            using var leave = Network.LeaveOnLostConnection();
            return await Network.CallAsync(call);
        }
        catch (GrpcClientException failure) when (!failure.IsDropped)
        {
            await TryLoadPricesAsync(model);
            throw;
        }
    }

    /// <summary>Follows the server, which has taken the items and their price.</summary>
    async Task BookAsync(PresentModel sent)
    {
        // Set before the stock falls, or UpdateStock would cut the sent items: of 3 copies with 2
        // given, 1 is left, which must stay, so the usable count is 0 and the item would vanish.
        // It also keeps Prices and ends the unsaved state.
        sent.IsSent = true;
        UserModel.OwnItem.Upsert(sent.Items.Select(item => new UpsertItemData(item.Id, -item.Count)));
        await UserModel.Wallet.LoadBalanceAsync();
        updateItem.Raise(Unit.Default);
    }

    async Task PlayMovieAsync()
    {
        // PlayAsync logs a failed movie instead of throwing, so the closing that follows in
        // SendGiftAsync still happens.
        await (await OpenAsync<PresentGiveAnimLayer>()).PlayAsync(UserModel.Fashion, isGet: false);
    }

    async Task ShowReturnConfirmAndCloseAsync(PresentModel gift)
    {
        var isEmpty = !gift.HasFriend && gift.Items.Count == 0;
        if (isEmpty || await ConfirmReturnAsync(UnsavedWork.GoBack)) await CloseAsync(isDonePresent: false);
    }

    Task<bool> ConfirmReturnAsync(string toLeave)
    {
        const string Question = "まだギフトは贈れていません。\nこのまま戻ると\n編集内容が破棄されます。";
        return ConfirmLossAsync(Question.Replace(UnsavedWork.GoBack, toLeave), "内容を破棄", "編集を続ける");
    }

    async Task CloseAsync(bool isDonePresent)
    {
        // Taken and cleared before the await, so that a second close meanwhile can't report again,
        // and an opening from within the callback can set its own.
        var onClose = onCloseCallback;
        onCloseCallback = null;
        await LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.PresentLayer);
        onClose?.Invoke(isDonePresent);
    }
}
