/*
 * Builds the row of headers at the top of the shop and decides which of them show.
 * OpenHeadersAsync opens the lasting ones and lends their content to contentHeader; ticket headers
 * follow when a tab or a store first asks for them. Those late ones go through MakeHeadersAsync,
 * which lets one maker in at a time by means of isMakingHeader. The lists and the detail screens
 * then only switch content on and off. When something opens above the shop, the lent buttons go
 * back to their own screens with UndoParent and are adopted again afterwards.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using EventTickets = Varnel.Ostrel.Proto.EventTicketLottery.TicketInfo;

// The row at the top. Each small header is a screen of its own that lends its content to the global one.
partial class ShopScene
{
    /// <summary>
    /// Null until OpenHeadersAsync has assigned them, yet used here without a null check, so that
    /// method must finish before the others in this part of the class run.
    /// </summary>
    GlobalHeader contentHeader = null!;
    ShopStoryHeader storyHeader = null!;
    ShopMovieHeader movieHeader = null!;
    LootboxTicketHeaderLayer ticketHeader = null!;
    ShopTitleHeader titleHeader = null!;

    // These are made when first needed.
    LootboxTicketHeaderLayer? exclusiveTicketHeader, breachTicketHeader;
    /// <summary>
    /// Kept as a set with howToHeader: CreateEventHeadersAsync closes and replaces all three
    /// together.
    /// </summary>
    EventTicketHeaderLayer? eventTicketHeader, catalogTicketHeader;
    HowToHeader? howToHeader;

    /// <summary>Headers are made one after the other, so that a second tab's tap doesn't make one twice.</summary>
    bool isMakingHeader;

    /// <summary>
    /// Built anew at each read, so it must not be read before OpenHeadersAsync has both headers.
    /// The order given here is the order in which their buttons are handed to the global header.
    /// </summary>
    AbstractShopActionHeader[] ShopActionHeaders => [storyHeader, movieHeader];
    /// <summary>
    /// Worked out from the model at each read, so the answer can change across an await or after
    /// the tab or the status is set.
    /// </summary>
    bool NeedsBreachTicket => model.NeedShowingBreachTicket(model.CurrentMainCategory, model.LootBoxStatus);

    /// <summary>
    /// The pattern is false for a null CatalogTicket too, so callers need no check of their own.
    /// </summary>
    static bool HasCatalogTicket(EventTickets tickets) => tickets.CatalogTicket is { ItemId: not "" };

    /// <summary>
    /// CanOpenShopDetail takes a screen that fails this test for something lying over the list. A
    /// new kind of header must be added here, or it would keep an awaited store from opening by
    /// itself.
    /// </summary>
    static bool IsHeader(AbstractSubLayer screen) => screen
        is GlobalHeader or AbstractShopActionHeader or ShopTitleHeader or LootboxTicketHeaderLayer or EventTicketHeaderLayer or HowToHeader;

    async Task OpenHeadersAsync()
    {
        contentHeader = await Service.Header.GetContentsHeaderAsync();
        contentHeader.VoziTab.ShowButton(true);
        contentHeader.UpdateVoziButtonAction(OpenVoziShop);
        contentHeader.ShowHeader(true, animated: true);
        contentHeader.SetUseEffector(true);
        contentHeader.SetTutorialMode(model.IsTutorial);

        // They slide in together.
        var (story, movie, title) = (OpenAsync<ShopStoryHeader>(), OpenAsync<ShopMovieHeader>(), OpenAsync<ShopTitleHeader>());
        // The other three are already opening at this point, so the awaits below only collect them
        // and the four openings overlap.
        ticketHeader = await OpenAsync<LootboxTicketHeaderLayer>(LayerType.Middle, SubLayerType.LootboxTicketHeader);
        storyHeader = await story;
        movieHeader = await movie;
        titleHeader = await title;
        foreach (var header in ShopActionHeaders) header.Setup(OnSelectAction);

        var tickets = UserModel.Wallet.LootTicket;
        ticketHeader.Setup(model.IsTutorial, tickets.Total, tickets.ExpireAt, () => OpenLootboxTicketListPopup().Forget(Left));
        // With a destination out of its term, null is passed and neither a currency nor the
        // lottery tickets show.
        ShowCurrency(destination.IsValidTerm ? model.CurrentMainCategory : null);
        // Comes last because it also adopts the story's and the movie's buttons, which have to be
        // open and set up by then.
        AddHeaderContent(ticketHeader.Content);
    }

    async Task OpenLootboxTicketListPopup() => (await OpenOnceAsync<LootboxTicketListPopupLayer>())?.Setup(UserModel);

    /// <summary>
    /// Only drops the references and closes nothing. The isMissing tests look at these fields, so
    /// the next demand makes new headers.
    /// </summary>
    void ForgetHeaders()
    {
        exclusiveTicketHeader = breachTicketHeader = null;
        eventTicketHeader = catalogTicketHeader = null;
        howToHeader = null;
    }

    /// <summary>What a tab is paid with; null for themes that can't be bought.</summary>
    void ShowCurrency(MainCategory? category)
    {
        contentHeader.ShowTab(category switch
        {
            null => GlobalHeader.SHOWTYPE.None,
            MainCategory.ZoridoGacha or MainCategory.ZoridoShop => GlobalHeader.SHOWTYPE.Zorido,
            _ => GlobalHeader.SHOWTYPE.Vozi,
        });
        // Narrower than the currency: the Shop tab shows Vozi as well, but no lottery tickets.
        ticketHeader.ShowContent(category == MainCategory.VoziGacha);
    }

    void UpdateTitle(StoreType type)
    {
        titleHeader.MoveFront();
        titleHeader.UpdateContent(type);
    }

    void HeaderShow(bool show)
    {
        contentHeader.ShowHeader(show, animated: true);
        // Headers that nobody has asked for yet are null here and are skipped in the loop.
        AbstractSubLayer?[] headers =
            [.. ShopActionHeaders, ticketHeader, titleHeader, eventTicketHeader, catalogTicketHeader, howToHeader, exclusiveTicketHeader];
        foreach (var header in headers) header?.Show(show);
        contentHeader.SetTutorialMode(model.IsTutorial);
        // In the tutorial the button stays off even while the row shows.
        ticketHeader.SetButtonEnable(show && !model.IsTutorial);
    }

    void SetActiveEventHeader(bool showHowTo, bool showCatalog)
    {
        howToHeader?.ShowContent(showHowTo);
        catalogTicketHeader?.ShowContent(showCatalog);
    }

    /// <summary>
    /// None matches neither of the store types that ShowEventHeader tests, so the three event
    /// headers lose their content but stay open for later use.
    /// </summary>
    void HideEventHeaders() => ShowEventHeader(StoreType.None);

    void ShowEventHeader(StoreType storeType)
    {
        // A camp shows both tickets and the how-to button, a ticket lottery only its own ticket,
        // and other types none of them.
        var isCamp = storeType == StoreType.CampEvent;
        eventTicketHeader?.ShowContent(isCamp || storeType == StoreType.EventTicketLottery);
        SetActiveEventHeader(showHowTo: isCamp, showCatalog: isCamp);
    }

    /// <param name="value">The one ticket that stays in front of a screen of the camp; anything else brings all back.</param>
    void CampEventHeaderMove(string value)
    {
        // For "event_ticket" the catalog's ticket and the how-to button go; for "catalog_ticket"
        // the event's ticket and the how-to button go; with another value all three show.
        var isOneKept = value is "event_ticket" or "catalog_ticket";
        if (isOneKept) contentHeader.MoveFront();
        eventTicketHeader?.ShowContent(value != "catalog_ticket");
        SetActiveEventHeader(showHowTo: !isOneKept, showCatalog: value != "event_ticket");
    }

    /// <summary>The movie's and the story's buttons stay the first in the row.</summary>
    void AddHeaderContent(Node lent)
    {
        // The new node goes in first and the action buttons are added again after it, which is
        // what keeps their place in the row.
        contentHeader.AddContent(lent);
        AdoptActionHeaders(useExtraArea: false);
    }

    /// <summary>
    /// Also the way to bring the buttons back after UndoParent, as it lends the same content once
    /// more.
    /// </summary>
    void AdoptActionHeaders(bool useExtraArea)
    {
        var buttons = Array.ConvertAll(ShopActionHeaders, header => header.Content);
        if (useExtraArea) contentHeader.AddExtraContent(buttons);
        else contentHeader.AddContent(buttons);
    }

    /// <param name="release">The story's and the movie's buttons stay behind, below what has opened.</param>
    void BringHeaderToFront(bool release, bool useExtraArea)
    {
        // With release set, useExtraArea has no effect, since the buttons aren't adopted at all.
        contentHeader.MoveFront();
        if (release) Array.ForEach(ShopActionHeaders, header => header.UndoParent());
        else AdoptActionHeaders(useExtraArea);
    }

    void OpenVoziShop()
    {
        // Read before the loop below, because UndoParent ends the loan and the closing callback
        // has to know how things stood.
        var areButtonsInFront = storyHeader.IsLent;
        foreach (var header in ShopActionHeaders) header.UndoParent();
        ticketHeader.UndoParent();
        exclusiveTicketHeader?.UndoParent();
        content.VoziShop.Open(() => OnCloseVoziShop(areButtonsInFront));
    }

    /// <param name="areButtonsInFront">False if the story's and the movie's buttons lay below a cart or another question.</param>
    void OnCloseVoziShop(bool areButtonsInFront)
    {
        // Calls AddContent directly, because AddHeaderContent would adopt the action buttons too,
        // even when they are to stay below.
        contentHeader.AddContent(ticketHeader.Content);
        if (exclusiveTicketHeader is not null) contentHeader.AddContent(exclusiveTicketHeader.Content);
        if (areButtonsInFront) AdoptActionHeaders(NeedsBreachTicket);
    }

    void OnClosePackageShop()
    {
        // An open list of breach tickets is set up again, so that it takes account of what the
        // package shop changed in the wallet.
        if (LayerHandler.Find<LootboxTicketListPopupLayer>() is { IsBreachTicketList: true }) ViewSoldoutBreachTicketList().Forget(Left);
    }

    async Task SetShowBreachTicketHeader(bool show)
    {
        var tickets = UserModel.Wallet.BreachTicket;
        // Without a ticket id no header is made, and one that exists is hidden at the end.
        show &= tickets.TicketId != "";
        if (show)
        {
            await MakeHeadersAsync(() => breachTicketHeader is null, async () =>
            {
                breachTicketHeader = await AddHeaderAsync<LootboxTicketHeaderLayer>(SubLayerType.LootboxTicketHeader);
                // Runs once per header: later calls find the field filled and only switch the
                // content.
                breachTicketHeader.SetupForBreachTicket(
                    tickets.TicketId, tickets.GetCountProperty(), tickets.CanBuyTicket, () => ViewSoldoutBreachTicketList().Forget(Left));
                AddHeaderContent(breachTicketHeader.Content);
            });
        }

        breachTicketHeader?.ShowContent(show);
    }

    async Task ViewSoldoutBreachTicketList()
    {
        var popup = await OpenAsync<LootboxTicketListPopupLayer>();
        // Read after the popup has opened, so the ticket is the one held at that moment.
        var tickets = UserModel.Wallet.BreachTicket;
        popup.SetupForBreachTicket(UserModel, Master.Item.GetOrDefault(tickets.TicketId), () => SchemeAction(tickets.Scheme));
    }

    async Task SetShowExclusiveTicketHeader(MainCategory category, bool show)
    {
        // With show false the theme is null, so nothing is made and a header that exists is
        // hidden.
        var theme = show ? model.GetVisibleExclusiveTicketGacha(category) : null;
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        if (theme is not null) await CreateExclusiveTicketHeaderByTicketId(theme.ExclusiveTicketId, theme.IsEnableTime(now));
        // The tab is compared again because the player may have left it while the header was being
        // made.
        exclusiveTicketHeader?.ShowContent(theme is not null && model.CurrentMainCategory == category);
    }

    /// <summary>The header keeps its first ticket for the whole stay.</summary>
    Task CreateExclusiveTicketHeaderByTicketId(string ticketId, bool isEnabledExecGacha) =>
        MakeHeadersAsync(() => exclusiveTicketHeader is null, async () =>
        {
            var count = UserModel.Wallet.ExclusiveTicket.GetCountProperty(ticketId);
            exclusiveTicketHeader = await AddHeaderAsync<LootboxTicketHeaderLayer>(SubLayerType.LootboxTicketHeader);
            exclusiveTicketHeader.SetupForExclusiveTicket(ticketId, count, isEnabledExecGacha, () => SchemeAction("exclusive_pack"));
            exclusiveTicketHeader.ShowContent(isEnabledExecGacha);
            AddHeaderContent(exclusiveTicketHeader.Content);
        });

    async Task SetupEventTicketHeader(MainCategory category)
    {
        // Other tabs make nothing and hide what the Shop tab had shown.
        var show = category == MainCategory.Shop;
        if (show && model.Store.CurrentEventTicketInfo is { Ticket.ItemId: not "" } tickets)
            await MakeHeadersAsync(() => eventTicketHeader?.TicketId != tickets.Ticket.ItemId, () => CreateEventHeadersAsync(tickets));
        eventTicketHeader?.ShowContent(show);
        SetActiveEventHeader(showHowTo: false, showCatalog: show);
    }

    /// <summary>The camp's two tickets share the row in a short form. At the turn of a week they replace the lottery's.</summary>
    async Task CreateEventHeadersAsync(EventTickets tickets)
    {
        // Closing and clearing happen before the first await, so that a call to ShowEventHeader in
        // between meets null and not a closed header.
        foreach (var old in (AbstractSubLayer?[])[eventTicketHeader, catalogTicketHeader, howToHeader]) old?.Close(force: true);
        eventTicketHeader = catalogTicketHeader = null;
        howToHeader = null;

        var isCamp = HasCatalogTicket(tickets);
        eventTicketHeader = await CreateEventTicketHeader(tickets.Ticket.ItemId, isShort: isCamp);
        // Outside a camp the catalog and how-to fields stay null, and SetActiveEventHeader passes
        // over them.
        if (!isCamp) return;

        catalogTicketHeader = await CreateEventTicketHeader(tickets.CatalogTicket.ItemId, isShort: true);
        howToHeader = await OpenAsync<HowToHeader>();
        // The address is looked up at the tap, not now, so it follows the camp that is current
        // then.
        howToHeader.Setup(() => OnSelectWebView(model.Event.CurrentCampEventDetail?.NoticeUrl ?? ""));
        // Stays hidden in the list; ShowEventHeader or CampEventHeaderMove reveals it on the
        // camp's screen.
        howToHeader.ShowContent(false);
        AddHeaderContent(howToHeader.Content);
    }

    async Task<EventTicketHeaderLayer> CreateEventTicketHeader(string ticketId, bool isShort)
    {
        var key = isShort ? SubLayerType.EventTicketShortHeader : SubLayerType.EventTicketHeader;
        var header = await AddHeaderAsync<EventTicketHeaderLayer>(key);
        header.Setup(UserModel.Wallet.EventTicket.GetCountProperty(ticketId), ticketId);
        AddHeaderContent(header.Content);
        return header;
    }

    async Task MakeHeadersAsync(Func<bool> isMissing, Func<Task> make)
    {
        while (isMakingHeader) await Wait.Frames(1, Left);
        // Tested only after the wait, as the maker before may have made this very header. No await
        // lies between the end of the wait and the flag, so two callers can't both pass.
        if (!isMissing()) return;

        isMakingHeader = true;
        try
        {
            await make();
        }
        finally
        {
            // Cleared even if making fails or is cancelled, or later callers would wait on the
            // flag without end.
            isMakingHeader = false;
        }
    }

    /// <summary>One more of a header that may be open already.</summary>
    Task<T> AddHeaderAsync<T>(SubLayerType key) where T : AbstractSubLayer =>
        LayerHandler.AddLayerOverlappingAsync<T>(LayerType.Middle, key).WaitAsync(Left);
}
