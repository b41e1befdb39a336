/*
 * Runs exchanges between two players: the list, the screen for one exchange, and the steps of
 * proposing, answering, executing, rejecting and cancelling. A step asks the player, calls the
 * server and then loads afresh what is shown next. OpenStatusAsync opens the status screens;
 * before that, MakeWayAsync closes the earlier one and keeps its header in the header field for
 * the next. The fields listLayer and statusLayer hold the latest screens, and are checked with
 * Live because the player may close them during a call.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

// Exchanges. The client never derives a status: after each step it asks the server again.
partial class PresentHandler
{
    /// <summary>From this level on, a concluded exchange is an occasion to ask for a review.</summary>
    const int ReviewLevel = 10;

    PresentExchangeListLayer? listLayer;
    PresentStatusLayer? statusLayer;

    /// <summary>Stays while one state has given way to the next.</summary>
    GlobalHeader? header;

    /// <summary>Without it the status screen has no button to the gift box.</summary>
    public Action? OnOpenGiftBox { get; set; }

    /// <param name="onClose">Runs when the list has closed.</param>
    public void OpenExchangeList(Action? onClose = null) => OpenExchangeListAsync(onClose).Forget(Gone);

    async Task OpenExchangeListAsync(Action? onClose = null)
    {
        if (!Service.Tutorial.PassMission(QuestTask.GiftSend)) return;

        var layer = await OpenAsync<PresentExchangeListLayer>();
        // Only a layer not seen before is wired; a second set of subscriptions would run its flows
        // twice for one tap.
        if (layer != listLayer)
        {
            layer.ListLayout.ProfileTapped.Subscribe(mycode => openProfile.Raise((mycode, HideFriendButton: false))).AddTo(layer);
            layer.ListLayout.Opened.SubscribeFlow(OpenExchangeStatusAsync).AddTo(layer);
            layer.GiftClicked.SubscribeFlow(SwitchToGiftAsync).AddTo(layer);
            layer.ReloadRequested.SubscribeFlow(ReloadExchangeListAsync).AddTo(layer);
        }
        // Must be set before the reload, which finds the list through this field.
        listLayer = layer;
        if (onClose != null) layer.OnCloseAction(onClose);
        await ReloadExchangeListAsync();
        // Comes last, so the notice stays until the reload has ended.
        await UserModel.Notice.RemoveAsync(NoticeType.Exchange);
    }

    /// <summary>Without its first rows the list closes, so that it can be opened again.</summary>
    async Task ReloadExchangeListAsync()
    {
        // The result isn't looked at: the list is asked for either way.
        await TryLoadSettingAsync();
        var reply = await Network.TryCallAsync(to => new Exchange.ExchangeClient(to).ListAsync(new Empty()), repeatable: true);
        if (listLayer.Live() is not { } list) return;

        // A failed reload keeps the rows that are there; only a list that never had any closes.
        if (reply != null) list.UpdateExchangeList(reply.List);
        else if (!list.IsLoaded) list.Close();
    }

    async Task SwitchToGiftAsync()
    {
        // Awaited, so that the list is gone before the gift screen opens.
        await LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.PresentExchangeListLayer);
        OpenPresent(new PresentSetting());
    }

    /// <summary>
    /// Answers null if the call fails. Opening then falls back to the list, and cancelling closes
    /// the status screen.
    /// </summary>
    Task<ExchangeDetail?> TryLoadDetailAsync(string id) =>
        Network.TryCallAsync(to => new Exchange.ExchangeClient(to).DetailAsync(new() { ExchangeId = id }), repeatable: true);

    async Task OpenExchangeStatusAsync(string id)
    {
        if (await TryLoadDetailAsync(id) is { } detail)
        {
            await UpdateDetailModelAsync(detail);
            return;
        }

        // A proposal that wasn't sent may still lie below the list.
        await MakeWayAsync();
        // MakeWayAsync may just have stored a header here. No status screen follows to take it
        // over, so it is released by hand.
        Service.Header.ReleaseHeader(header, force: true);
        await ReloadExchangeListAsync();
    }

    /// <summary>Shows an exchange as the server has just described it.</summary>
    async Task UpdateDetailModelAsync(ExchangeDetail detail)
    {
        var summary = detail.Summary;
        // Each status but Received counts as sent, so only a proposal awaiting this player's
        // answer asks for prices below.
        var offer = new PresentModel(UserModel, Master.Item, setting)
        {
            Exchange = summary,
            Friend = new(summary.PeerUserInfo),
            IsSent = summary.Status != GiftboxExchangeStatus.Received,
        };
        // The player's own goods go in before the screen opens, so it is set up with a filled
        // model.
        offer.Preset(detail.MyItemList.Select(one => (one.ItemId, one.Quantity)));
        var layer = await OpenStatusAsync(new(offer, new(UserModel.Account))
        {
            FriendItems = [.. Describe(detail.PeerItemList)],
            CancelCount = detail.CancelCount,
            CancelLimit = detail.CancelLimit,
        });
        // Bound to the layer: once this state has closed, changes to its items ask for no more
        // prices.
        offer.ItemsChanged.Where(_ => !offer.IsSent).SubscribeAwait(() => TryLoadPricesAsync(offer)).AddTo(layer);
        // An exchange found executed on opening counts too, not only one this player has just
        // executed.
        if (summary.Status == GiftboxExchangeStatus.Executed) NoteSuccess();

        // Goods with an unknown id are left out: three goods, one of them unknown, give two
        // entries.
        IEnumerable<PresentItemInfo> Describe(IEnumerable<ItemIdAndQuantity> goods) =>
            from one in goods
            let master = Master.Item.GetOrDefault(one.ItemId)
            where master != null
            select new PresentItemInfo(master, one.Quantity);
    }

    async Task ReviewProposalAsync(PresentLayer layer)
    {
        // The status screen gets the gift screen's own model, not a copy, so both work on the same
        // items.
        if (await PriceAndValidateAsync(layer)) await OpenStatusAsync(new(layer.Model, new(UserModel.Account)));
    }

    /// <summary>One screen shows one state of one exchange.</summary>
    async Task<PresentStatusLayer> OpenStatusAsync(PresentStatusData data)
    {
        // Must come before statusLayer is overwritten, since MakeWayAsync closes the screen that
        // field holds.
        await MakeWayAsync();
        var layer = statusLayer = await OpenAsync<PresentStatusLayer>();
        var model = data.Model;
        layer.Setup(data, IsNoteOpen, hasGiftBox: OnOpenGiftBox != null);

        // Wired without a check for a known layer, because the screen before it has been closed.
        ListenToItems(layer.MyItems, () => model);
        layer.FriendItems.Tapped.Subscribe(OpenItemDetail).AddTo(layer);
        layer.ProfileClicked.Subscribe(_ => OpenFriendProfile(model)).AddTo(layer);
        layer.NotesClicked.Subscribe(_ => OpenNoteIntersection(model)).AddTo(layer);
        layer.GiftBoxClicked.Subscribe(_ => OnOpenGiftBox?.Invoke()).AddTo(layer);
        layer.SendClicked.SubscribeFlow(() => SendOfferAsync(model)).AddTo(layer);
        layer.AcceptClicked.SubscribeFlow(() => ExecuteAsync(model.Exchange.ExchangeId)).AddTo(layer);
        layer.RejectClicked.SubscribeFlow(() => RejectAsync(model.Exchange.ExchangeId)).AddTo(layer);
        layer.CancelClicked.SubscribeFlow(() => CancelAsync(model.Exchange)).AddTo(layer);

        // Earlier it would stand over the list.
        await layer.WaitTransition();
        // Takes over the header that MakeWayAsync kept, if there is one.
        layer.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.Vozi, header);
        // The new screen has it now; a reference left here could be released later by a failed
        // opening.
        header = null;
        return layer;
    }

    /// <summary>Closes one state for the next.</summary>
    async Task MakeWayAsync()
    {
        // With no screen open, or one already closing, there is nothing to do and the header field
        // stays as it is.
        if (statusLayer.Live() is not { IsClosing: false } layer) return;

        // If the closing screen gives no header, one kept earlier isn't lost.
        header = layer.CloseBelowHeader() ?? header;
        await layer.WaitClosedAsync(Gone);
    }

    /// <summary>
    /// Unlike MakeWayAsync, this keeps no header for a next state.
    /// </summary>
    Task CloseStatusAsync() => LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.PresentStatusLayer);

    /// <summary>What goes out is what the player is asked about: the prices may change below the question.</summary>
    async Task SendOfferAsync(PresentModel model)
    {
        var offer = model.Offer;
        if (!await (await OpenAsync<PresentPopupLayer>()).AskAsync(offer.Price, isExchange: true, Gone)) return;

        // Status None means that no exchange exists yet, so the offer becomes a proposal;
        // otherwise it answers one.
        await (model.Exchange.Status == GiftboxExchangeStatus.None ? ProposeAsync(model, offer) : AnswerAsync(model, offer));
    }

    async Task ProposeAsync(PresentModel model, OfferItems offer)
    {
        var mycode = model.Friend.MyCode;
        var open = await Network.CallAsync(to => new Exchange.ExchangeClient(to).LatestProposeAsync(new() { Mycode = mycode }));
        // An id here means a proposal is already open with this friend. If the player chooses to
        // look at it, the new one isn't sent.
        if (open.ExchangeId != "" && await (await OpenAsync<PresentPopupConfirmLayer>()).AskToCheckAsync(offer.Price))
        {
            await LeaveProposalAsync(open.ExchangeId, isSent: false);
            return;
        }

        var request = new ExchangeProposeRequest { Mycode = mycode, OfferItems = offer };
        var proposed = await SendAsync(model, to => new Exchange.ExchangeClient(to).ProposeAsync(request));
        UserEventTracker.TrackEvent(UserEvent.ProposeExchange);
        await BookAsync(model);
        await PlayMovieAsync();
        // The id comes from the reply, as the model had no exchange before.
        await LeaveProposalAsync(proposed.ExchangeId, isSent: true);
    }

    /// <summary>Goes from the gift screen to an exchange, with the list below it.</summary>
    async Task LeaveProposalAsync(string id, bool isSent)
    {
        // What wasn't sent hides the gift screen until the list covers it.
        if (isSent)
        {
            statusLayer.Live()?.Node.Active = false;  // it would show once more as it closes
            await CloseStatusAsync();
        }
        else Service.Header.ReleaseHeader(statusLayer.Live()?.Header, force: true);
        await CloseAsync(isSent);
        // The list opens first, so that it lies below the status screen.
        await OpenExchangeListAsync();
        await OpenExchangeStatusAsync(id);
    }

    async Task AnswerAsync(PresentModel model, OfferItems offer)
    {
        // The request also keeps the id with which the exchange is opened again at the end, when
        // the old screen has closed.
        var request = new ExchangeAcceptRequest { ExchangeId = model.Exchange.ExchangeId, OfferItems = offer };
        await SendAsync(model, to => new Exchange.ExchangeClient(to).AcceptAsync(request));
        await BookAsync(model);
        await PlayMovieAsync();
        await MakeWayAsync();
        await ReloadExchangeListAsync();
        await OpenExchangeStatusAsync(request.ExchangeId);
    }

    async Task ExecuteAsync(string id)
    {
        if (!await ConfirmAsync(title: "", "贈り合いを承諾します", "承諾する", "キャンセル", LayerType.Middle)) return;

        await Network.CallAsync(to => new Exchange.ExchangeClient(to).ExecuteAsync(new() { ExchangeId = id }));
        UserEventTracker.TrackEvent(UserEvent.ExecuteExchange);
        // The new state is asked for before the success is noted and the toast appears.
        await ShowOutcomeAsync(id);
        NoteSuccess();
        Service.Header.AddToast(ToastType.Check, "贈り合いが成立しました\nギフトをご確認ください");
    }

    async Task RejectAsync(string id)
    {
        if (!await ConfirmAsync(title: "", "贈り合いをお断りします", "お断りする", "キャンセル", LayerType.Middle)) return;

        await Network.CallAsync(to => new Exchange.ExchangeClient(to).RejectAsync(new() { ExchangeId = id }));
        await ShowOutcomeAsync(id);
        Service.Header.AddToast(ToastType.Check, "贈り合いをお断りしました");
    }

    async Task ShowOutcomeAsync(string id)
    {
        await MakeWayAsync();
        // Not awaited, so detail and list load side by side. Callers wait for the list alone, and
        // the status screen may appear after their toast.
        OpenExchangeStatusAsync(id).Forget(Gone);
        await ReloadExchangeListAsync();
    }

    /// <summary>The partner may have acted since the screen was opened.</summary>
    async Task CancelAsync(ExchangeSummary shown)
    {
        if (await TryLoadDetailAsync(shown.ExchangeId) is not { } detail)
        {
            // Without the detail nothing is cancelled; the list is renewed and the screen closed.
            await ReloadExchangeListAsync();
            await CloseStatusAsync();
        }
        else if (detail.Summary.Status != shown.Status)
        {
            // If the partner has executed it meanwhile, for example, no cancel call goes out: the
            // player is told, and the detail just loaded is shown.
            await ReloadExchangeListAsync();
            await NotifyAsync(title: "", "贈り合い内容に変更がありました");
            await UpdateDetailModelAsync(detail);
        }
        else if (await ShowCancelConfirmationPopupAsync(detail))
        {
            await Network.CallAsync(to => new Exchange.ExchangeClient(to).CancelAsync(new() { ExchangeId = shown.ExchangeId }));
            await CloseStatusAsync();
            await ReloadExchangeListAsync();
            Service.Header.AddToast(ToastType.Check, "贈り合いをやめました");
        }
    }

    async Task<bool> ShowCancelConfirmationPopupAsync(ExchangeDetail detail)
    {
        var allowance = $"<size=20>贈り合いをやめられるのは1日３回までです\n本日の回数 {detail.CancelCount}/{detail.CancelLimit}回</size>";
        var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
        // Started but not awaited yet, so that the buttons can be coloured while the question
        // stands.
        var answer = popup.ConfirmAsync(title: "", $"贈り合いをやめます\nよろしいですか？\n\n{allowance}", "はい", "いいえ");
        popup.SetSelectButtonColor(PopupLayer.SelectButtonType.RedGreen);
        return await answer;
    }

    void NoteSuccess()
    {
        // Level 10 itself counts, level 9 doesn't.
        if (UserModel.Account.LevelInfo.CurrentValue.LevelInfo.Level >= ReviewLevel)
            TemporaryData.Add(TemporaryKey.SuccessedExchange, true);
    }
}
