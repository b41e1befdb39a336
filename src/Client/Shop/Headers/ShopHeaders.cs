namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;

/// <summary>
/// The row at the top. Whoever shows something says by a <see cref="ShopHeaderView"/> what the row is to hold, and the row follows.
/// Each small header is a screen of its own that lends its content to the global one; those of tickets are made when first wanted.
/// </summary>
public sealed class ShopHeaders : AbstractHandler
{
    const string HowToKey = "howTo";

    readonly ShopVisit shop;
    readonly GlobalHeader global;
    readonly ShopTitleHeader title;
    readonly ShopStoryHeader story;
    readonly ShopMovieHeader movie;
    readonly LootboxTicketHeaderLayer gachaTickets;

    /// <summary>By the ticket's id, and the button that explains the camp.</summary>
    readonly Dictionary<string, LendingHeader> tickets = [];

    Task makingTickets = Task.CompletedTask;

    ShopHeaders(
        ShopVisit shop, GlobalHeader global, ShopTitleHeader title, ShopStoryHeader story, ShopMovieHeader movie,
        LootboxTicketHeaderLayer gachaTickets) : base(shop.App)
    {
        this.shop = shop;
        this.global = global;
        this.title = title;
        this.story = story;
        this.movie = movie;
        this.gachaTickets = gachaTickets;
        global.VoziTab.ShowButton(true);
        global.UpdateVoziButtonAction(OpenVoziShop);
        global.ShowHeader(true, animated: true);
        global.SetTutorialMode(shop.Model.IsTutorial);
        story.Clicked.Subscribe(_ => shop.OnSelectAction(new ShopAction.PlayStory())).AddTo(story);
        movie.Clicked.Subscribe(_ => shop.OnSelectAction(new ShopAction.PlayMovie())).AddTo(movie);
        var held = UserModel.Wallet.LootTicket;
        gachaTickets.Setup(shop.Model.IsTutorial, held.Total, held.ExpireAt, () => OpenLootboxTicketListPopup().Forget(Gone));
        global.AddContent(gachaTickets.Content);
        PlaceButtons();
    }

    public ShopHeaderView View { get; private set; } = new();

    string EventTicketId => shop.Model.Store.CurrentEventTicketInfo?.Ticket?.ItemId ?? "";
    string CatalogTicketId => shop.Model.Store.CurrentEventTicketInfo?.CatalogTicket?.ItemId ?? "";

    bool HasBreachTickets => View.HasBreachTickets && UserModel.Wallet.BreachTicket.TicketId != "";

    /// <summary>They slide in together.</summary>
    public static async Task<ShopHeaders> OpenAsync(ShopVisit shop)
    {
        var layers = shop.App.LayerHandler;
        var global = await shop.App.Service.Header.GetContentsHeaderAsync();
        var (story, movie, title) =
            (layers.OpenAsync<ShopStoryHeader>(), layers.OpenAsync<ShopMovieHeader>(), layers.OpenAsync<ShopTitleHeader>());
        var gachaTickets = await layers.OpenAsync<LootboxTicketHeaderLayer>();
        return new(shop, global, await title, await story, await movie, gachaTickets);
    }

    public void Show(ShopHeaderView view)
    {
        View = view;
        title.UpdateContent(view.Kind);
        global.ShowTab(view.Currency switch
        {
            null => GlobalHeader.SHOWTYPE.None,
            MainCategory.ZoridoGacha or MainCategory.ZoridoShop => GlobalHeader.SHOWTYPE.Zorido,
            _ => GlobalHeader.SHOWTYPE.Vozi,
        });
        gachaTickets.ShowContent(view.Currency == MainCategory.VoziGacha);
        story.ShowContent(view.HasStory);
        movie.ShowContent(view.HasMovie);
        ShowTickets();
        if (makingTickets.IsCompleted) (makingTickets = MakeTicketsAsync()).Forget(Gone);
    }

    /// <summary>Slides the whole row out of view, or back.</summary>
    public void SetShown(bool show)
    {
        global.ShowHeader(show, animated: true);
        foreach (var header in (AbstractSubLayer[])[title, story, movie, gachaTickets, .. tickets.Values]) header.Show(show);
        global.SetTutorialMode(shop.Model.IsTutorial);
    }

    /// <summary>The currencies come before a screen that has just opened. The story's and the movie's buttons may wait below it.</summary>
    public void MoveFront(bool withButtons)
    {
        global.MoveFront();
        if (withButtons) PlaceButtons();
        else global.GiveBack(story, movie);
    }

    /// <summary>The story's and the movie's buttons come first in the row, but after breach tickets.</summary>
    public void PlaceButtons()
    {
        if (HasBreachTickets) global.AddExtraContent(story.Content, movie.Content);
        else global.AddContent(story.Content, movie.Content);
    }

    /// <summary>Of the camp's headers only these come before a screen that has just opened. The others wait below it for its end.</summary>
    public void Keep(EventHeaders kept)
    {
        if (kept == EventHeaders.All)
        {
            Return([.. Made(EventTicketId, CatalogTicketId, HowToKey)]);
            return;
        }

        global.MoveFront();
        global.GiveBack([.. Made(kept == EventHeaders.Ticket ? CatalogTicketId : EventTicketId, HowToKey)]);
    }

    /// <summary>Shows what a question costs. All else waits below it.</summary>
    public void StayAbove(AbstractSubLayer question)
    {
        var wasShown = global.IsShown;
        LendingHeader[] others = [.. Made(CatalogTicketId, HowToKey).Where(header => header.Content.Active)];
        MoveFront(withButtons: false);
        global.GiveBack(others);
        if (!wasShown) SetShown(true);
        question.OnCloseAction(() =>
        {
            if (Gone.IsCancellationRequested) return;

            Return(others);
            if (!wasShown) SetShown(false);
        });
    }

    /// <summary>What has been bought shows in the list, if that is open.</summary>
    public void RefreshBreachTickets()
    {
        if (LayerHandler.Find<LootboxTicketListPopupLayer>() is { IsBreachTicketList: true }) OpenBreachTicketsAsync().Forget(Gone);
    }

    void Return(LendingHeader[] headers)
    {
        foreach (var header in headers) global.AddContent(header.Content);
        PlaceButtons();
    }

    void OpenVoziShop()
    {
        LendingHeader[] counters = gachaTickets.Content.Active ? [gachaTickets, .. Made(View.ExclusiveTicketId)] : [];
        global.GiveBack([story, movie, .. counters]);
        shop.Content.VoziShop.Open(() => Return(counters));
    }

    async Task OpenLootboxTicketListPopup() => (await OpenOnceAsync<LootboxTicketListPopupLayer>())?.Setup(UserModel);

    async Task OpenBreachTicketsAsync()
    {
        var popup = await OpenAsync<LootboxTicketListPopupLayer>();
        var held = UserModel.Wallet.BreachTicket;
        popup.SetupForBreachTicket(UserModel, Master.Item.GetOrDefault(held.TicketId), () => shop.OpenScheme(held.Scheme));
    }

    IEnumerable<LendingHeader> Made(params string[] ids) => ids.Select(tickets.GetValueOrDefault).OfType<LendingHeader>();

    void ShowTickets()
    {
        var wanted = WantedTickets().Select(ticket => ticket.Id).ToList();
        foreach (var (id, header) in tickets) header.ShowContent(wanted.Contains(id));
    }

    /// <summary>Makes one after the other what the row lacks, whatever it comes to hold meanwhile.</summary>
    async Task MakeTicketsAsync()
    {
        while (WantedTickets().FirstOrDefault(ticket => !tickets.ContainsKey(ticket.Id)) is { Open: { } open, Id: var id })
        {
            Return([tickets[id] = await open().WaitAsync(Gone)]);
            ShowTickets();
        }
    }

    IEnumerable<(string Id, Func<Task<LendingHeader>> Open)> WantedTickets()
    {
        // The camp's two tickets share the row in a short form, beside the button that explains it.
        var (ticket, catalog) = (EventTicketId, CatalogTicketId);
        var isCamp = catalog != "";
        if (ticket != "" && View.Event.HasFlag(EventHeaders.Ticket)) yield return (ticket, () => OpenEventTicketAsync(ticket, isCamp));
        if (isCamp && View.Event.HasFlag(EventHeaders.CatalogTicket)) yield return (catalog, () => OpenEventTicketAsync(catalog, isCamp));
        if (isCamp && View.Event.HasFlag(EventHeaders.HowTo)) yield return (HowToKey, OpenHowToAsync);
        if (View.ExclusiveTicketId is not "" and var exclusive) yield return (exclusive, () => OpenExclusiveTicketAsync(exclusive));
        if (HasBreachTickets) yield return (UserModel.Wallet.BreachTicket.TicketId, OpenBreachTicketAsync);
    }

    async Task<LendingHeader> OpenExclusiveTicketAsync(string ticketId)
    {
        var header = await LayerHandler.OpenAsync<LootboxTicketHeaderLayer>();
        var count = UserModel.Wallet.ExclusiveTicket.GetCountProperty(ticketId);
        var theme = shop.Model.GetVisibleExclusiveTicketGacha(MainCategory.VoziGacha);
        var canDraw = theme?.IsEnableTime(TimeUtility.GetCurrentUnixTimestampMillis()) != false;
        header.SetupForExclusiveTicket(ticketId, count, canDraw, () => shop.OpenScheme("exclusive_pack"));
        return header;
    }

    async Task<LendingHeader> OpenBreachTicketAsync()
    {
        var header = await LayerHandler.OpenAsync<LootboxTicketHeaderLayer>();
        var held = UserModel.Wallet.BreachTicket;
        header.SetupForBreachTicket(
            held.TicketId, held.GetCountProperty(), held.CanBuyTicket, () => OpenBreachTicketsAsync().Forget(Gone));
        return header;
    }

    async Task<LendingHeader> OpenEventTicketAsync(string ticketId, bool isShort)
    {
        var key = isShort ? SubLayerType.EventTicketShortHeader : SubLayerType.EventTicketHeader;
        var header = await LayerHandler.AddLayerOverlappingAsync<EventTicketHeaderLayer>(LayerType.Middle, key);
        header.Setup(UserModel.Wallet.EventTicket.GetCountProperty(ticketId), ticketId);
        return header;
    }

    async Task<LendingHeader> OpenHowToAsync()
    {
        var header = await LayerHandler.OpenAsync<HowToHeader>();
        header.Setup(() => shop.OpenWebView(shop.Model.Event.CurrentCampEventDetail?.NoticeUrl ?? ""));
        return header;
    }
}
