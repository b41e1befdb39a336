/*
 * Builds a gacha theme's screen and opens the popups that belong to it. OpenGachaDetail loads the
 * theme, downloads its items, replaces the lists with a GachaSelector, sets the headers and then
 * shows the stage, after the story if that is due. The selector reports taps through
 * OnSelectAction, which leads back here for odds, locked themes and the ticket guide. Popups open
 * through OpenOnceAsync, so a second tap doesn't stack them, and slow work runs inside
 * WhileConnecting, which holds the loading indicator.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// A gacha theme's screen, and what opens over it without drawing.
partial class ShopScene
{
    RatioItemActions RatioActions => new(OpenItemDetail, GetWishedProperty, UserModel.Wishlist.ToggleWish);

    /// <summary>All that the stage and the lineups show.</summary>
    static IEnumerable<string> ItemIdsOf(ThemeDetailReply detail) =>
    [
        .. ItemIdsOf(detail.CoordeInfo),
        .. detail.DetailInfoList.SelectMany(gacha => gacha.ItemList).SelectMany(prize => prize.ItemList, (_, item) => item.ItemId),
    ];

    /// <summary>
    /// Without a stage the whole chain is null and the list is empty. An outfit with nothing worn
    /// adds no ids, and an id may occur more than once.
    /// </summary>
    static IEnumerable<string> ItemIdsOf(ShopCoordeInfo? stage) =>
        stage?.CoordinateList.SelectMany(outfit => outfit.Wearing?.ToIds() ?? []).Concat(stage.PotItems.Select(item => item.ItemId)) ?? [];

    /// <summary>
    /// For a theme opened from a list or a link: the tab comes from the destination the shop was
    /// entered with.
    /// </summary>
    Task OpenGachaDetail(int themeId, LootBoxStatusType lootBoxStatus, string undoStoreId) =>
        OpenGachaDetail(themeId, destination.GachaId, reload: false, lootBoxStatus, undoStoreId);

    /// <summary>If the theme can't be loaded or has nothing to draw, the lists show in its place.</summary>
    /// <param name="gachaId">The tab to begin with; the first if the theme has no such gacha.</param>
    /// <param name="reload">The player comes back from a draw.</param>
    async Task OpenGachaDetail(int themeId, int gachaId, bool reload, LootBoxStatusType lootBoxStatus, string undoStoreId)
    {
        await model.Gacha.LoadDetailAsync(themeId).WaitAsync(Left);
        // Pair gachas go before the count is checked, so a trial theme that has nothing else leads
        // to the lists.
        if (lootBoxStatus == LootBoxStatusType.Trial) model.Gacha.CurrentDetail?.RemovePairGachas();
        if (model.Gacha.CurrentDetail is not { DetailInfoList.Count: > 0 } detail)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        // A tutorial already played begins with the Fashion gacha, whatever tab was asked for.
        var first = tutorialProcess is { AlreadyPlay: true }
            ? detail.DetailInfoList.FirstOrDefault(gacha => gacha.Type == GachaType.Fashion)
            : detail.FindGacha(gachaId);
        var selector = new GachaSelector(AppHandlers, model.IsTutorial, themeId, detail, first, selectorUtility, undoStoreId);
        // Null in the tutorial, which therefore gets no story button, no preloaded image and no
        // automatic story.
        var story = model.IsTutorial ? null : Master.ShopStory.GetOrDefault(detail.StoryId);
        await WhileConnecting(async () =>
        {
            UpdateTitle(StoreType.None);
            // Items are downloaded before the lists are removed and shopSelector is set, so a
            // failure here leaves the lists standing.
            await ItemAssetsDownloadRequest(ItemIdsOf(detail)).WaitAsync(Left);
            RemoveThemeLists();
            shopSelector = selector;
            await ShowGachaHeadersAsync(detail, lootBoxStatus, hasStory: story is not null);
            if (story is not null) await AssetLoader.RawImage.LoadAsync(story.ImageUrl).FirstOrDefaultAsync(cancellationToken: Left);
            // The prefix goes before the action in each key reported, and sends it to
            // OnGachaAction.
            await selector.LoadAsync("gacha/", reload, lootBoxStatus, OnSelectAction, Logger);
        });
        currentInvitationId = detail.LockedPageInfo?.InvitationId ?? "";

        // The model is asked about a preview only if there is a timeline to play.
        var preview = selectorUtility.HasTimelineObject() && model.NeedShowPreview($"{themeId}");
        if (story is not null && model.NeedShowStory($"{themeId}", StoreType.Gacha, lootBoxStatus))
        {
            // DisplayLayer waits until the story is over, so the theme's music is started ahead of
            // it.
            selector.PlayMusic();
            PlayStory(detail.StoryId, detail.CoordeInfo?.CoordinateList, () => selector.DisplayLayer(preview));
        }
        else selector.DisplayLayer(preview);

        if (tutorialProcess is null) UserEventTracker.TrackEvent(UserEvent.OpenGachaDetail);
        else tutorialProcess.GuideDetail(selector);
    }

    async Task ShowGachaHeadersAsync(ThemeDetailReply detail, LootBoxStatusType lootBoxStatus, bool hasStory)
    {
        storyHeader.UpdateStatus("gacha/", hasStory);
        movieHeader.UpdateStatus("gacha/", detail.PvUrl != "" && !model.IsTutorial);
        AdoptActionHeaders(useExtraArea: false);
        // Only a theme on normal sale shows a balance: Normal with Vozi gives VoziGacha, while a
        // trial, an ended theme or one paid with tickets gives null.
        ShowCurrency((lootBoxStatus, detail.Currency()) switch
        {
            (LootBoxStatusType.Normal, CurrencyType.Vozi) => MainCategory.VoziGacha,
            (LootBoxStatusType.Normal, CurrencyType.Zorido) => MainCategory.ZoridoGacha,
            _ => null,
        });
        // Headers left from the previous screen are hidden first. The ticket header is then
        // created before it is shown, and stays hidden if the theme isn't on sale.
        HideEventHeaders();
        await SetShowBreachTicketHeader(false);
        if (detail.Currency() == CurrencyType.Ticket)
            await CreateExclusiveTicketHeaderByTicketId(detail.ExclusiveTicketId, detail.IsOnSale());
        exclusiveTicketHeader?.ShowContent(detail.Currency() == CurrencyType.Ticket && detail.IsOnSale());
    }

    async Task OpenGachaRatio(int gachaId)
    {
        if (model.Gacha.CurrentDetail?.FindGacha(gachaId) is not { } gacha) return;
        // The odds are loaded for the whole theme, and the gacha's type tells the screen where to
        // begin. A null result fails the pattern, so nothing opens.
        if (await OpenRatioAsync(model.LoadGachaRatioAsync(model.Gacha.CurrentThemeId)) is not var (screen, ratio)) return;

        screen.SetupForGacha(
            ratio, gacha.Type, needHidePairGacha: model.IsTutorial || model.LootBoxStatus == LootBoxStatusType.Trial, RatioActions);
    }

    /// <param name="bagId">Empty for the whole shop.</param>
    async Task OpenLuckyBagRatio(string shopId, string bagId, StoreType storeType)
    {
        // An empty bagId also tells the screen that the odds aren't for a single bag.
        if (await OpenRatioAsync(model.LoadLuckyBagRatioAsync(shopId, bagId)) is var (screen, ratio))
            screen.SetupForLuckyBag(ratio, storeType, isIndividualBag: bagId != "", RatioActions);
    }

    /// <summary>Without odds nothing opens.</summary>
    async Task<(LootboxRatioListLayer Screen, Ratio Ratio)?> OpenRatioAsync(Task<Ratio?> loading) =>
        await loading.WaitAsync(Left) is { RatioList.Length: > 0 } ratio && await OpenOnceAsync<LootboxRatioListLayer>() is { } screen
            ? (screen, ratio)
            : null;

    async Task OpenLockedPopup(LockedPageInfo? info)
    {
        if (info is null) return;
        (await OpenOnceAsync<LootboxInvitationPopup>())?.Setup(
            OnSelectWebView, info, Master.Item.GetOrDefault(info.InvitationId)?.Name ?? "");
    }

    async Task OpenExclusiveTicketPopup()
    {
        // Also returns if the popup is already open.
        if (model.Gacha.CurrentDetail is not { } detail || await OpenOnceAsync<LootboxExclusiveTicketPopup>() is not { } popup) return;

        popup.Setup(detail.ExclusivePopImageUrl, () =>
        {
            popup.Close();
            SchemeAction("exclusive_pack");
        });
    }

    /// <summary>Null if it is open already, as after a second tap.</summary>
    async Task<T?> OpenOnceAsync<T>() where T : AbstractSubLayer =>
        LayerHandler.Find<T>() is null ? await OpenAsync<T>() : null;

    /// <summary>
    /// The indicator is released even if the work throws. When the player leaves, only the waiting
    /// ends; the work itself isn't stopped, so it must watch Left on its own.
    /// </summary>
    async Task WhileConnecting(Func<Task> work)
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        await work().WaitAsync(Left);
    }
}
