/*
 * Runs two ticket events, the lottery and the camp, through one path for taking a turn. Each has
 * its own loader and page, but TermsOf turns either one's loaded detail into TicketTerms, and the
 * confirmation, the draw and the offer of another turn work from those. After a draw the detail is
 * loaded again before new terms are made, so the next offer uses current prices. The other actions
 * handle the camp's catalog and ticket exchange and decide which event tickets the headers show.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;

// The lottery and the camp: their screens, and the way from a turn through its scene and back.
partial class ShopVisit
{
    /// <summary>
    /// Flattens the tiers in their order; a prize found in two tiers gives its id twice.
    /// </summary>
    static IEnumerable<string> PrizeIdsOf(IEnumerable<LotteryItemLayer> tiers) =>
        tiers.SelectMany(tier => tier.ItemList).Select(prize => prize.ItemId);

    /// <summary>
    /// Covers the outfits on stage, the prizes, the challenge rewards and the catalog, so a new
    /// kind of item shown by the camp has to be added here to be among the page's ids.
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
        // Fills CurrentLotteryDetail, which is also what LotteryTerms reads when the player takes
        // a turn.
        await Model.Event.LoadEventDetailAsync().WaitAsync(Gone);
        if (Model.Event.CurrentLotteryDetail is not { } lottery)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        Model.UpdateMainCategory(MainCategory.Shop, lootBoxStatus);
        var selector = new EventTicketLotterySelector(App, Stage, lottery);
        var headers = new ShopHeaderView
        {
            Kind = StoreType.EventTicketLottery,
            Scheme = "event_ticket_lottery/",
            Event = EventHeaders.Ticket,
        };
        // Without ticket info the page gets an empty key but is still shown; taking a turn is then
        // refused by ExecuteEventTicketLottery.
        await ShowAsync(new(lottery.EventLotteryTicketInfo?.EventId ?? "", selector, lootBoxStatus, headers)
        {
            ItemIds = PrizeIdsOf(lottery.ItemLayers),
            Pictures =
            [
                lottery.BackgroundImageUrl, lottery.TopImageUrl, lottery.BottomImageUrl, lottery.ShelfImageUrl, lottery.StarImageUrl,
                lottery.StandImageUrl,
            ],
            StoryId = lottery.StoryId,
            StoryOutfits = UserModel.Fashion.Coordinates,
        });
    }

    /// <inheritdoc cref="OpenEventTicketLottery"/>
    /// <param name="openCatalog">A story that is due then counts as shown.</param>
    async Task OpenCampEvent(LootBoxStatusType lootBoxStatus, bool openCatalog)
    {
        await Model.Event.LoadCampEventDetailAsync().WaitAsync(Gone);
        if (Model.Event.CurrentCampEventDetail is not { } camp)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        // The selector gets StartFaded itself, so it can run its own faded changes through this
        // visit.
        var selector = new CampEventSelector(
            App, App.Asset, Stage, camp, Model.Event.TotalUsedTicketObservable, StartFaded);
        Model.UpdateMainCategory(MainCategory.Shop, lootBoxStatus);
        var headers = new ShopHeaderView { Kind = StoreType.CampEvent, Scheme = "camp_event/", Event = EventHeaders.All };
        await ShowAsync(new(camp.EventTicketInfo?.EventId ?? "", selector, lootBoxStatus, headers)
        {
            ItemIds = ItemIdsOf(camp),
            Pictures = [camp.BackgroundImageUrl, camp.CatalogButtonIconUrl, camp.ChallengeTopImageUrl, camp.RewardButtonIconUrl],
            StoryId = camp.StoryId,
            StoryOutfits = UserModel.Fashion.Coordinates,
            SkipsStory = openCatalog,
        });
        // Waits for ShowAsync, because the catalog opens over the finished page.
        if (openCatalog) await selector.OpenCatalogList();
    }

    /// <summary>
    /// Any type other than CampEvent is answered with the lottery's terms. The result is null while
    /// the detail concerned isn't loaded.
    /// </summary>
    TicketTerms? TermsOf(StoreType storeType) => storeType == StoreType.CampEvent ? CampTerms() : LotteryTerms();

    /// <summary>
    /// The lottery has two numbers, the original price and the one taken now; only the second is
    /// compared with the tickets held.
    /// </summary>
    TicketTerms? LotteryTerms() => Model.Event.CurrentLotteryDetail is { } lottery
        ? new(StoreType.EventTicketLottery, lottery.EventLotteryTicketInfo, lottery.OriginTicketCnt, lottery.UseTicketCnt)
        : null;

    /// <summary>
    /// The camp has a single price, given for both numbers, so original and current are equal here.
    /// </summary>
    TicketTerms? CampTerms() => Model.Event.CurrentCampEventDetail is { } camp
        ? new(StoreType.CampEvent, camp.EventTicketInfo, camp.TurnNeedTicketCnt, camp.TurnNeedTicketCnt, camp.BackgroundImageUrl)
        : null;

    /// <summary>
    /// Reads the count at the moment of the call, so repeated calls can differ as tickets are spent
    /// or gained.
    /// </summary>
    int HeldTickets(TicketTerms terms) => UserModel.Wallet.EventTicket.GetCountProperty(terms.TicketId).CurrentValue;

    void OnTicketEventAction(StoreType storeType, string action, string value)
    {
        // An action whose guard fails matches no other case and is ignored, such as "story"
        // without a page or "goto_exchange" without a loaded camp.
        switch (action)
        {
            case "story" when page is not null: PlayStory(page.StoryId, page.StoryOutfits); break;
            case "execute": OnLotteryEventTicketLottery(storeType).Forget(Gone); break;
            case "camp_header": CampEventHeaderMove(value); break;
            case "show_title":
                // Only a value that reads as true puts the title back; false or an unreadable flag
                // leaves the kind at None.
                Headers.Show(Headers.View with { Kind = AsFlag(value) == true ? storeType : StoreType.None });
                break;
            case "exchange_catalog": ExchangeCampCatalog(value).Forget(Gone); break;
            case "goto_exchange" when Model.Event.CurrentCampEventDetail is { } camp:
                // CampTerms can't be null here, as the case's guard has just found the same detail
                // loaded. The two callbacks work as a pair: the event ticket alone comes to the
                // front for the exchange, and the empty value on closing restores all.
                exchangeEventTicketService.Open(
                    camp.ExchangeNeedFruitCnt, camp.MaxExchangeCnt, CampTerms()!.TicketId,
                    headerMove: () => CampEventHeaderMove("event_ticket"), onClose: () => CampEventHeaderMove(""));
                break;
        }
    }

    /// <param name="value">The one ticket that stays in front of a screen of the camp; anything else brings all back.</param>
    void CampEventHeaderMove(string value)
    {
        var kept = value switch
        {
            "event_ticket" => EventHeaders.Ticket,
            "catalog_ticket" => EventHeaders.CatalogTicket,
            _ => EventHeaders.All,
        };
        // The view is changed before anything moves, so that only the kept ticket comes to the
        // front. For All there is no move, just the full set again.
        Headers.Show(Headers.View with { Event = kept });
        if (kept != EventHeaders.All) Headers.MoveFront(withButtons: true);
    }

    async Task ExchangeCampCatalog(string catalogId)
    {
        // Null means that no exchange took place, so neither the catalog nor the item animation is
        // touched.
        if (await Model.Event.ExchangeCatalogItemAsync(catalogId).WaitAsync(Gone) is not { } items) return;

        (page?.Selector as CampEventSelector)?.OnExchanged(catalogId);
        // The catalog entry has been updated by now if the camp's page is still open; the items
        // are presented either way.
        Service.ItemGetAnimation.PlayGet(items, onFinish: null);
    }

    async Task OnLotteryEventTicketLottery(StoreType storeType)
    {
        // The terms are fixed here and passed on to the draw, so the player pays the price that
        // the confirm layer showed. Without loaded terms no layer is opened.
        if (isDrawing || TermsOf(storeType) is not { } terms || await OpenOnceAsync<EventTicketLotteryConfirmLayer>() is not { } confirm)
            return;

        Headers.StayAbove(confirm);
        confirm.Setup(
            storeType, terms.OriginPrice, terms.Price, terms.TicketId, HeldTickets(terms),
            () => ExecuteEventTicketLottery(terms).Forget(Gone));
    }

    /// <summary>
    /// The tickets are counted again, since they may have changed while the layer was open. At a
    /// price of 5, holding 4 does nothing and holding 5 draws. Empty ids come from missing ticket
    /// info and also stop the turn.
    /// </summary>
    Task ExecuteEventTicketLottery(TicketTerms terms) => terms.TicketId == "" || terms.EventId == "" || HeldTickets(terms) < terms.Price
        ? Task.CompletedTask
        : DrawAndPlayAsync(
            () => Model.Event.ExecuteEventTicketLotteryAsync(terms.EventId, terms.Price),
            terms.IsCamp ? AnimType.CampEvent : AnimType.EventTicketLottery,
            needUnpauseBgm: true, () => FinishEventTicketLotteryAnim(terms).Forget(Gone), terms.BgImageUrl);

    /// <summary>Offers another turn if the tickets are enough for its price, which may have changed.</summary>
    async Task FinishEventTicketLotteryAnim(TicketTerms last)
    {
        // Reloads just the event that was played, then TermsOf below reads the new detail. If the
        // last turn cost 10, the next costs 20 and 15 tickets are left, the player goes back,
        // though 15 would have covered the old price.
        await (last.IsCamp ? Model.Event.LoadCampEventDetailAsync() : Model.Event.LoadEventDetailAsync()).WaitAsync(Gone);
        if (TermsOf(last.StoreType) is not { } terms || HeldTickets(terms) < terms.Price)
        {
            GoBack();
            return;
        }

        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        choice.Setup(isRetry: true, Model.IsTutorial, isTrial: false, price: 0, terms.StoreType, again =>
        {
            // Taking another turn doesn't close this layer here, so its buttons may still be
            // pressed while the next draw runs; those presses are dropped.
            if (isDrawing || choice.IsClosing) return;
            if (again) OnLotteryEventTicketLottery(terms.StoreType).Forget(Gone);
            else GoBack();
        });

        // Shared by both ways out: too few tickets for another turn, and a refusal of the offer.
        void GoBack() => CloseAnim(ReturnAsync, unloadScene: true, needUnpauseBgm: true).Forget(Gone);

        // Follows the event of the finished turn, so a camp player returns to the camp. With
        // openCatalog false, the camp's page doesn't skip a story.
        Task ReturnAsync() =>
            last.IsCamp ? OpenCampEvent(LootBoxStatusType.Normal, openCatalog: false) : OpenEventTicketLottery(LootBoxStatusType.Normal);
    }

    /// <summary>What a turn of either event takes, as it was last loaded.</summary>
    sealed record TicketTerms(StoreType StoreType, TicketInfo? Tickets, int OriginPrice, int Price, string BgImageUrl = "")
    {
        public bool IsCamp => StoreType == StoreType.CampEvent;
        /// <summary>
        /// Missing ticket info becomes an empty string here and in TicketId, which spares the
        /// callers a null test and is what the draw checks for.
        /// </summary>
        public string EventId => Tickets?.EventId ?? "";
        public string TicketId => Tickets?.Ticket?.ItemId ?? "";
    }
}
