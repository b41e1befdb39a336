/*
 * Runs the two events that are paid for with tickets, the lottery and the camp, along one shared
 * path. Each opener loads its event's detail into model.Event, builds a selector for it and hands
 * that to LoadTicketEventAsync, which puts it in the place of the theme lists. Actions arrive as
 * strings at OnTicketEventAction. A turn passes a confirmation and DrawAndPlayAsync, and its
 * finish reloads the detail, then offers another turn or opens the event again. TicketTerms are
 * built anew from the loaded detail whenever they are asked for, so a detail has to be loaded
 * first.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;

// The lottery and the camp: their screens, and the way from a turn through its scene and back.
partial class ShopScene
{
    ExchangeEventTicketService exchangeEventTicketService = null!;

    /// <summary>
    /// Keeps the order of the tiers and any duplicates: an item that is a prize in two tiers comes
    /// out twice.
    /// </summary>
    static IEnumerable<string> PrizeIdsOf(IEnumerable<LotteryItemLayer> tiers) =>
        tiers.SelectMany(tier => tier.ItemList).Select(prize => prize.ItemId);

    /// <summary>
    /// Collects the ids to download before the camp shows. An outfit without Wearing adds nothing,
    /// and duplicates stay in.
    /// </summary>
    static IEnumerable<string> ItemIdsOf(GetCampEventInfoReply camp) =>
    [
        .. camp.CoordinateList.SelectMany(outfit => outfit.Wearing?.ToIds() ?? []),
        .. PrizeIdsOf(camp.GachaItemList),
        .. camp.ChallengeRewardList.Select(step => step.Reward.ItemId),
        .. camp.CatalogItemList.Select(entry => entry.Item.ItemId),
    ];

    /// <summary>If the lottery can't be loaded, the lists show in its place.</summary>
    async Task OpenEventTicketLottery(LootBoxStatusType lootBoxStatus)
    {
        // Once Left is cancelled, WaitAsync gives up the wait, not the request, and throws, so
        // nothing below runs for a shop that was left.
        await model.Event.LoadEventDetailAsync().WaitAsync(Left);
        if (model.Event.CurrentLotteryDetail is not { } lottery)
        {
            await CloseToListsAsync();
            return;
        }

        var selector = new EventTicketLotterySelector(AppHandlers, selectorUtility, lottery);
        string[] pictures =
        [
            lottery.BackgroundImageUrl, lottery.TopImageUrl, lottery.BottomImageUrl, lottery.ShelfImageUrl, lottery.StarImageUrl,
            lottery.StandImageUrl,
        ];
        // The ! holds because LotteryTerms reads the same CurrentLotteryDetail that was checked
        // above, with no await in between.
        var isStoryDue = await LoadTicketEventAsync(selector, LotteryTerms()!, PrizeIdsOf(lottery.ItemLayers), pictures, lootBoxStatus);
        SoundHandler.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Shop, EventBgmType.SpecialShop));
        if (isStoryDue) PlayStory(lottery.StoryId, UserModel.Fashion.Coordinates, () => selector.DisplayLayer(preview: false));
        else selector.DisplayLayer(preview: false);
    }

    /// <inheritdoc cref="OpenEventTicketLottery"/>
    /// <param name="openCatalog">A story that is due then counts as shown.</param>
    async Task OpenCampEvent(LootBoxStatusType lootBoxStatus, bool openCatalog)
    {
        await model.Event.LoadCampEventDetailAsync().WaitAsync(Left);
        if (model.Event.CurrentCampEventDetail is not { } camp)
        {
            await CloseToListsAsync();
            return;
        }

        var selector = new CampEventSelector(
            AppHandlers, AssetLoader, selectorUtility, camp, model.Event.TotalUsedTicketObservable, StartFaded);
        string[] pictures = [camp.BackgroundImageUrl, camp.CatalogButtonIconUrl, camp.ChallengeTopImageUrl, camp.RewardButtonIconUrl];
        var isStoryDue = await LoadTicketEventAsync(selector, CampTerms()!, ItemIdsOf(camp), pictures, lootBoxStatus);
        SoundHandler.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Shop, EventBgmType.CampEvent));
        if (isStoryDue && !openCatalog) PlayStory(camp.StoryId, UserModel.Fashion.Coordinates, () => selector.DisplayLayer(preview: false));
        else selector.DisplayLayer(preview: false);
        // The catalog list opens after DisplayLayer has been called directly: openCatalog rules
        // out the story branch, which would put that call off to a callback.
        if (openCatalog) await selector.OpenCatalogList();
    }

    /// <returns>Whether the event's story is to be played.</returns>
    async Task<bool> LoadTicketEventAsync(
        IShopSelector selector, TicketTerms terms, IEnumerable<string> itemIds, string[] pictures, LootBoxStatusType lootBoxStatus)
    {
        // Null in the tutorial, or when the master data has no entry for the id. The story header
        // is then turned off and the method returns false.
        var story = model.IsTutorial ? null : Master.ShopStory.GetOrDefault(terms.StoryId);
        await WhileConnecting(async () =>
        {
            UpdateTitle(terms.StoreType);
            ShowCurrency(category: null);
            ShowEventHeader(terms.StoreType);
            await SetShowExclusiveTicketHeader(model.CurrentMainCategory, show: false);
            await SetShowBreachTicketHeader(show: false);
            model.UpdateMainCategory(MainCategory.Shop, lootBoxStatus);
            await ItemAssetsDownloadRequest(itemIds).WaitAsync(Left);
            // The lists go once the item download has ended, so a wait cut short by Left doesn't
            // reach their removal.
            RemoveThemeLists();
            storyHeader.UpdateStatus(terms.Scheme, enable: story is not null);
            movieHeader.UpdateStatus(scheme: "", enable: false);
            await AssetLoader.RawImage.PreloadAsync([.. pictures, story?.ImageUrl ?? ""], Left);
            // Set before LoadAsync receives OnSelectAction, so an action reported during the load
            // already finds this selector.
            shopSelector = selector;
            await selector.LoadAsync(terms.Scheme, reload: false, lootBoxStatus, OnSelectAction, Logger);
        });
        return story is not null && model.NeedShowStory(terms.EventId, terms.StoreType, lootBoxStatus);
    }

    /// <summary>
    /// Every type but CampEvent is answered with the lottery's terms. Null means that the event's
    /// detail isn't loaded.
    /// </summary>
    TicketTerms? TermsOf(StoreType storeType) => storeType == StoreType.CampEvent ? CampTerms() : LotteryTerms();

    /// <summary>
    /// Price decides whether a turn can be taken, while OriginPrice just goes to the confirmation.
    /// With OriginTicketCnt 10 and UseTicketCnt 5, a player with 7 tickets can draw, as 7 &lt; 5 is
    /// false.
    /// </summary>
    TicketTerms? LotteryTerms() => model.Event.CurrentLotteryDetail is { } lottery
        ? new(StoreType.EventTicketLottery, lottery.EventLotteryTicketInfo, lottery.OriginTicketCnt, lottery.UseTicketCnt, lottery.StoryId)
        : null;

    /// <summary>
    /// The camp has one price, which fills both places, and its background goes along for the
    /// turn's animation.
    /// </summary>
    TicketTerms? CampTerms() => model.Event.CurrentCampEventDetail is { } camp
        ? new(StoreType.CampEvent, camp.EventTicketInfo, camp.TurnNeedTicketCnt, camp.TurnNeedTicketCnt, camp.StoryId,
            camp.BackgroundImageUrl)
        : null;

    /// <summary>
    /// Reads the wallet at the moment of the call, so two calls around an await may differ.
    /// </summary>
    int HeldTickets(TicketTerms terms) => UserModel.Wallet.EventTicket.GetCountProperty(terms.TicketId).CurrentValue;

    /// <summary>
    /// What value holds depends on the action: a flag, a header's name or a catalog id. An unknown
    /// action, or one whose guard finds no loaded detail, does nothing.
    /// </summary>
    void OnTicketEventAction(StoreType storeType, string action, string value)
    {
        switch (action)
        {
            case "story" when TermsOf(storeType) is { } terms: PlayStory(terms.StoryId, UserModel.Fashion.Coordinates); break;
            case "execute": OnLotteryEventTicketLottery(storeType, reload: false).Forget(Left); break;
            case "camp_header": CampEventHeaderMove(value); break;
            case "show_title": UpdateTitle(AsFlag(value) == true ? storeType : StoreType.None); break;
            case "exchange_catalog": ExchangeCampCatalog(value).Forget(Left); break;
            case "goto_exchange" when model.Event.CurrentCampEventDetail is { } camp:
                exchangeEventTicketService.Open(
                    camp.ExchangeNeedFruitCnt, camp.MaxExchangeCnt, CampTerms()!.TicketId,
                    headerMove: () => CampEventHeaderMove("event_ticket"), onClose: () => CampEventHeaderMove(""));
                break;
        }
    }

    async Task ExchangeCampCatalog(string catalogId)
    {
        // Without items the exchange changes nothing on the screen. With them, the cast skips the
        // selector if it is no longer the camp's, but the items still play.
        if (await model.Event.ExchangeCatalogItemAsync(catalogId).WaitAsync(Left) is not { } items) return;

        (shopSelector as CampEventSelector)?.OnExchanged(catalogId);
        Service.ItemGetAnimation.PlayGet(items, onFinish: null);
    }

    /// <param name="reload">The player turns again from a result, which stays on the screen below.</param>
    async Task OnLotteryEventTicketLottery(StoreType storeType, bool reload)
    {
        // The conditions run from left to right, so no layer opens during a draw or without terms.
        if (isDrawing || TermsOf(storeType) is not { } terms || await OpenOnceAsync<EventTicketLotteryConfirmLayer>() is not { } confirm)
            return;

        SetActiveEventHeader(showHowTo: false, showCatalog: false);
        HeaderShow(true);
        BringHeaderToFront(release: true, useExtraArea: false);
        // The callback keeps these terms, so the price that was confirmed is the one sent, even if
        // the detail is loaded anew meanwhile. The tickets are counted again when the turn is
        // executed.
        confirm.Setup(
            storeType, terms.OriginPrice, terms.Price, terms.TicketId, HeldTickets(terms),
            () => ExecuteEventTicketLottery(terms).Forget(Left));
        await confirm.WaitClosedAsync(Left);
        if (shopSelector is not null) ShowEventHeader(storeType);
        AdoptActionHeaders(useExtraArea: false);
        // Coming from a result, the headers were raised just for the confirmation and have to go
        // again; on the event's own screen they stay.
        if (reload) HeaderShow(false);
    }

    /// <summary>
    /// Ends without a request or a message if an id is missing or the tickets fall short. Holding
    /// exactly the price is enough: at a price of 5, 5 tickets pass and 4 don't.
    /// </summary>
    Task ExecuteEventTicketLottery(TicketTerms terms) => terms.TicketId == "" || terms.EventId == "" || HeldTickets(terms) < terms.Price
        ? Task.CompletedTask
        : DrawAndPlayAsync(
            () => model.Event.ExecuteEventTicketLotteryAsync(terms.EventId, terms.Price),
            terms.IsCamp ? AnimType.CampEvent : AnimType.EventTicketLottery,
            needUnpauseBgm: true, () => FinishEventTicketLotteryAnim(terms).Forget(Left), terms.BgImageUrl);

    /// <summary>Offers another turn if the tickets are enough for its price, which may have changed.</summary>
    async Task FinishEventTicketLotteryAnim(TicketTerms last)
    {
        await (last.IsCamp ? model.Event.LoadCampEventDetailAsync() : model.Event.LoadEventDetailAsync()).WaitAsync(Left);
        // Has to follow the reload, as last still holds the old price. With 6 tickets left and a
        // price gone from 5 to 8, 6 < 8 leads back to the event.
        if (TermsOf(last.StoreType) is not { } terms || HeldTickets(terms) < terms.Price)
        {
            GoBack();
            return;
        }

        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        choice.Setup(isRetry: true, model.IsTutorial, isTrial: false, price: 0, terms.StoreType, again =>
        {
            // Drops an answer that comes while a draw runs or the layer is already closing.
            if (isDrawing || choice.IsClosing) return;
            if (again) OnLotteryEventTicketLottery(terms.StoreType, reload: true).Forget(Left);
            else GoBack();
        });

        void GoBack() => CloseAnim(ReturnAsync, unloadScene: true, needUnpauseBgm: true).Forget(Left);

        // Goes by last, since the new terms may be null on the way here. Either opener loads the
        // detail once more.
        Task ReturnAsync() =>
            last.IsCamp ? OpenCampEvent(LootBoxStatusType.Normal, openCatalog: false) : OpenEventTicketLottery(LootBoxStatusType.Normal);
    }

    /// <summary>What a turn of either event takes, as it was last loaded.</summary>
    sealed record TicketTerms(StoreType StoreType, TicketInfo? Tickets, int OriginPrice, int Price, string StoryId, string BgImageUrl = "")
    {
        public bool IsCamp => StoreType == StoreType.CampEvent;
        public string Scheme => IsCamp ? "camp_event/" : "event_ticket_lottery/";
        public string EventId => Tickets?.EventId ?? "";
        /// <summary>
        /// A null anywhere in the chain gives the same fallback as in EventId, which
        /// ExecuteEventTicketLottery checks for before it draws.
        /// </summary>
        public string TicketId => Tickets?.Ticket?.ItemId ?? "";
    }
}
