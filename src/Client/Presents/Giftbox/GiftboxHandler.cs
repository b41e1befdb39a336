/*
 * Opens the gift box page, loads its gifts from the server and turns taps into receive calls.
 * OpenListAsync wires a layer once and remembers it in giftboxLayer, through which LoadListAsync
 * finds it again. Both ways of receiving run inside ReceiveAsync, which holds the header and
 * reloads the list when the receiving function answers true. Received items are booked into the
 * player's stock before any of them is shown.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Runs the gift box: lists what waits there, and receives one gift or all.</summary>
public sealed class GiftboxHandler(IAppHandlers handlers, ItemHistoryHandler itemHistoryHandler) : AbstractHandler(handlers)
{
    readonly Signal<string> openProfile = new();
    GiftboxListLayer? giftboxLayer;

    /// <summary>The code of a sender whose picture was tapped.</summary>
    public Observable<string> OpenProfileObservable => openProfile;

    public void OpenGiftboxList() => OpenListAsync().Forget(Gone);

    async Task OpenListAsync()
    {
        await UserModel.Notice.RemoveAsync(NoticeType.Giftbox);
        var layer = await OpenAsync<GiftboxListLayer>();
        // If the same layer comes back, its subscriptions still stand; a second set would run the
        // receiving twice for one tap.
        if (layer != giftboxLayer)
        {
            var list = layer.ListLayout;
            list.Opened.SubscribeFlow(gift => ReceiveAsync(layer, () => ReceiveOneAsync(gift.Info))).AddTo(layer);
            list.ItemTapped.Subscribe(gift => Service.ItemDetail.Open(gift.Info.ItemId, gift.Info.Qty, allowGotoShop: false)).AddTo(layer);
            list.ProfileTapped.Subscribe(openProfile.Raise).AddTo(layer);
            // While the rows are cleared or there are no gifts, a click starts nothing.
            layer.GetAllClicked.Where(_ => list.Source.Count > 0)
                .SubscribeFlow(() => ReceiveAsync(layer, () => ReceiveAllAsync(list.Source))).AddTo(layer);
            layer.HistoryClicked.Subscribe(_ => itemHistoryHandler.Open(ItemHistoryCategory.Item, ItemHistorySearchType.Get)).AddTo(layer);
        }
        giftboxLayer = layer;
        // Rows of an earlier visit go before the call, so they can't be tapped while the new ones
        // load.
        layer.ClearGiftbox();
        layer.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.VoziAndZorido);
        await LoadListAsync();
    }

    /// <summary>Without its gifts the box closes, so that it can be opened again.</summary>
    async Task LoadListAsync()
    {
        if (giftboxLayer.Live() is not { } layer) return;

        var reply = await Network.TryCallAsync(to => new Giftbox.GiftboxClient(to).ListV2Async(new Empty()), repeatable: true);
        // The player may have closed the box during the call, so this is checked before the reply
        // is used.
        if (layer.Live() == null) return;

        if (reply == null) layer.Close();
        else layer.UpdateGiftbox([.. reply.Giftboxes.Select(gift => new GiftboxData(gift, Master.Item.GetOrDefault(gift.ItemId)))]);
    }

    /// <summary>The header's counters stand still until the player has seen what has come.</summary>
    /// <param name="receive">Answers whether the list is to be loaded anew.</param>
    async Task ReceiveAsync(GiftboxListLayer layer, Func<Task<bool>> receive)
    {
        bool isStale;
        // The hold ends with this statement, so the counters move before the list is loaded again.
        using (layer.Header?.Hold()) isStale = await receive();
        if (!isStale) return;

        layer.Live()?.ClearGiftbox();
        await LoadListAsync();
    }

    async Task<bool> ReceiveOneAsync(GiftboxItem gift)
    {
        var reply = await Network.TryCallAsync(to => new Giftbox.GiftboxClient(to).OpenV2Async(new() { Key = gift.Key }));
        // Book runs before the master is looked at: an unknown item still enters the stock, but
        // gets no popup or movie. Both this case and a failed call reload the list.
        if (reply == null || Book(reply) is not { Master: not null } item) return true;

        Service.QuestNotice.CheckProgress();
        if (gift.IsUserPresent)
        {
            var movie = await OpenAsync<PresentGiveAnimLayer>(LayerType.Front, SubLayerType.PresentGetAnimLayer);
            await movie.PlayAsync(UserModel.Fashion, isGet: true);
            await Callbacks.WaitAsync(seen => Service.ItemGetAnimation.PlayGetForGift(item, seen, canGotoShop: true), Gone);
        }
        else
        {
            var popup = await OpenAsync<ItemPopupLayer>();
            await Callbacks.WaitAsync(seen => popup.Setup("受け取りました", item, seen), Gone);
        }
        return true;
    }

    async Task<bool> ReceiveAllAsync(IReadOnlyList<GiftboxData> gifts)
    {
        var confirm = await OpenAsync<GiftboxBulkAcceptConfirm>();
        Service.QuestNotice.CheckProgress();
        // No answer leaves the list as it is; otherwise the answer tells whether time-limited
        // gifts are included.
        if (await confirm.AskAsync(GiftboxConfirmData.Gather(gifts), Gone) is not { } takesLimited) return false;

        // Of three gifts with one time-limited, two keys are sent when takesLimited is false, and
        // three when it is true.
        var keys = gifts.Where(gift => takesLimited || !gift.Info.IsTimeLimitedItem).Select(gift => gift.Info.Key).ToList();
        if (keys.Count == 0)
        {
            (await OpenAsync<GiftboxMessagePopup>()).Setup(onlyTimeLimited: true);
            return false;
        }

        var reply = await Network.TryCallAsync(to => new Giftbox.GiftboxClient(to).OpenAllAsync(new() { KeyList = { keys } }));
        if (reply == null) return true;

        // ToList makes the booking happen here and once. Left lazy, it would be skipped when the
        // count below is 0.
        var items = reply.ItemList.Select(Book).Where(item => item.Master != null).ToList();
        if (reply.OpenedGiftCount == 0)
        {
            (await OpenAsync<GiftboxMessagePopup>()).Setup(onlyTimeLimited: false);
            return false;
        }

        var result = await OpenAsync<GiftboxBulkAcceptResult>();
        result.Setup(items, reply.AllGiftOpened, reply.OpenedGiftCount);
        await result.WaitClosingAsync(Gone);
        return true;
    }

    UserItemData Book(GiftboxItemData item) => UserModel.OwnItem.Upsert(item.ItemId, item.Quantity, item.KeepUpdateTime);
}
