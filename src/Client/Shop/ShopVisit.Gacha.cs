/*
 * Loads a gacha theme into Model.Gacha, builds a selector and headers from it and passes them to
 * ShowAsync as one page. The odds and the ticket popup later read Model.Gacha.CurrentDetail again,
 * so they speak for the theme that was loaded last. Odds for gachas and lucky bags go through
 * OpenRatioAsync, which opens the list layer only when there is something to list. Loads are
 * awaited with Gone, so the flow stops at that point once the player has left the shop.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// A gacha theme's screen, and what opens over it without drawing.
partial class ShopVisit
{
    /// <summary>
    /// Built anew at each use; it binds the odds list to this visit's item detail and to the
    /// player's wishlist.
    /// </summary>
    RatioItemActions RatioActions => new(OpenItemDetail, GetWishedProperty, UserModel.Wishlist.ToggleWish);

    /// <summary>All that the stage and the lineups show.</summary>
    static IEnumerable<string> ItemIdsOf(ThemeDetailReply detail) =>
    [
        .. ItemIdsOf(detail.CoordeInfo),
        .. detail.DetailInfoList.SelectMany(gacha => gacha.ItemList).SelectMany(prize => prize.ItemList, (_, item) => item.ItemId),
    ];

    /// <summary>
    /// A null stage ends the whole chain and gives an empty sequence. Outfits without Wearing add
    /// nothing, and ids that occur twice are kept twice.
    /// </summary>
    static IEnumerable<string> ItemIdsOf(ShopCoordeInfo? stage) =>
        stage?.CoordinateList.SelectMany(outfit => outfit.Wearing?.ToIds() ?? []).Concat(stage.PotItems.Select(item => item.ItemId)) ?? [];

    /// <summary>
    /// Takes the opening tab from the scene's destination; this is the way in for a first visit,
    /// not for a return from a draw.
    /// </summary>
    Task OpenGachaDetail(int themeId, LootBoxStatusType lootBoxStatus, string undoStoreId) =>
        OpenGachaDetail(themeId, destination.GachaId, reload: false, lootBoxStatus, undoStoreId);

    /// <summary>If the theme can't be loaded or has nothing to draw, the lists show in its place.</summary>
    /// <param name="gachaId">The tab to begin with; the first if the theme has no such gacha.</param>
    /// <param name="reload">The player comes back from a draw.</param>
    async Task OpenGachaDetail(int themeId, int gachaId, bool reload, LootBoxStatusType lootBoxStatus, string undoStoreId)
    {
        // WaitAsync ends the waiting, not the load itself. If Gone is cancelled, it throws, and
        // nothing below touches the screen.
        await Model.Gacha.LoadDetailAsync(themeId).WaitAsync(Gone);
        // Must come before the count test: if a trial theme held nothing but pair gachas, the list
        // is empty now and the lists are shown instead of an empty page.
        if (lootBoxStatus == LootBoxStatusType.Trial) Model.Gacha.CurrentDetail?.RemovePairGachas();
        if (Model.Gacha.CurrentDetail is not { DetailInfoList.Count: > 0 } detail)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        // With a guide whose AlreadyPlay is set, the requested tab is ignored and the first
        // Fashion gacha is taken, or null if the theme has none.
        var first = Guide is { AlreadyPlay: true }
            ? detail.DetailInfoList.FirstOrDefault(gacha => gacha.Type == GachaType.Fashion)
            : detail.FindGacha(gachaId);
        var selector = new GachaSelector(App, Model.IsTutorial, themeId, detail, first, Stage, undoStoreId);
        await ShowAsync(new($"{themeId}", selector, lootBoxStatus, HeadersOf(detail, lootBoxStatus))
        {
            IsReturn = reload,
            ItemIds = ItemIdsOf(detail),
            StoryId = detail.StoryId,
            StoryOutfits = detail.CoordeInfo?.CoordinateList,
            HasPreview = true,
            Lock = detail.LockedPageInfo,
        });
        // The guide gets the selector only after ShowAsync has finished, and guided visits are not
        // tracked as an opened detail.
        if (Guide is null) UserEventTracker.TrackEvent(UserEvent.OpenGachaDetail);
        else Guide.GuideDetail(selector);
    }

    /// <summary>
    /// The currency tab needs the Normal status as well as a known currency: Normal with Vozi gives
    /// VoziGacha, but Trial with Vozi gives null, as does Normal with Ticket. The exclusive ticket
    /// is left empty unless the theme is paid by ticket and still on sale.
    /// </summary>
    ShopHeaderView HeadersOf(ThemeDetailReply detail, LootBoxStatusType status) => new()
    {
        Kind = StoreType.Gacha,
        Scheme = "gacha/",
        HasMovie = detail.PvUrl != "" && !Model.IsTutorial,
        Currency = (status, detail.Currency()) switch
        {
            (LootBoxStatusType.Normal, CurrencyType.Vozi) => MainCategory.VoziGacha,
            (LootBoxStatusType.Normal, CurrencyType.Zorido) => MainCategory.ZoridoGacha,
            _ => null,
        },
        ExclusiveTicketId = detail.Currency() == CurrencyType.Ticket && detail.IsOnSale() ? detail.ExclusiveTicketId : "",
    };

    async Task OpenGachaRatio(int gachaId)
    {
        // Leaves before any odds are requested when no theme is loaded or the id finds no gacha.
        if (Model.Gacha.CurrentDetail?.FindGacha(gachaId) is not { } gacha) return;
        // The pattern with two parts matches only a non-null pair, so this returns both when the
        // odds are missing and when the layer wasn't opened.
        if (await OpenRatioAsync(Model.LoadGachaRatioAsync(Model.Gacha.CurrentThemeId)) is not var (screen, ratio)) return;

        screen.SetupForGacha(
            ratio, gacha.Type, needHidePairGacha: Model.IsTutorial || Model.LootBoxStatus == LootBoxStatusType.Trial, RatioActions);
    }

    /// <param name="bagId">Empty for the whole shop.</param>
    async Task OpenLuckyBagRatio(string shopId, string bagId, StoreType storeType)
    {
        // An empty bagId asks for the odds of the whole shop, and the same emptiness tells the
        // screen below that it is not showing an individual bag.
        if (await OpenRatioAsync(Model.LoadLuckyBagRatioAsync(shopId, bagId)) is var (screen, ratio))
            screen.SetupForLuckyBag(ratio, storeType, isIndividualBag: bagId != "", RatioActions);
    }

    /// <summary>Without odds nothing opens.</summary>
    async Task<(LootboxRatioListLayer Screen, Ratio Ratio)?> OpenRatioAsync(Task<Ratio?> loading) =>
        await loading.WaitAsync(Gone) is { RatioList.Length: > 0 } ratio && await OpenOnceAsync<LootboxRatioListLayer>() is { } screen
            ? (screen, ratio)
            : null;

    async Task OpenLockedPopup(LockedPageInfo? info)
    {
        if (info is null) return;
        (await OpenOnceAsync<LootboxInvitationPopup>())?.Setup(
            OpenWebView, info, Master.Item.GetOrDefault(info.InvitationId)?.Name ?? "");
    }

    async Task OpenExclusiveTicketPopup()
    {
        // The detail is tested before the popup is opened, so no popup is left without content.
        if (Model.Gacha.CurrentDetail is not { } detail || await OpenOnceAsync<LootboxExclusiveTicketPopup>() is not { } popup) return;

        popup.Setup(detail.ExclusivePopImageUrl, () =>
        {
            // The popup closes first, so that it doesn't lie over the place the scheme leads to.
            popup.Close();
            OpenScheme("exclusive_pack");
        });
    }

    async Task WhileConnecting(Func<Task> work)
    {
        // Held until this method ends in whatever way, so the indicator also goes when the work
        // throws or when Gone cuts the waiting short.
        using var indicator = await LayerHandler.HoldLoadingAsync();
        await work().WaitAsync(Gone);
    }
}
