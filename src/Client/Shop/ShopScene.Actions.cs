/*
 * Routes what the shop's screens report to the code that acts on it. OnSelectAction splits a key
 * into area and action, serves the actions that areas have in common, and passes others to a
 * handler for the area. OnSelectTheme checks whether a tapped theme may open, then OpenThemeAsync
 * picks its screen. Closing a screen and opening a theme go through StartFaded, and closing clears
 * the detail screen before the lists or a store take its place.
 */
namespace Varnel.Ostrel.Shop;

using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Stores;

// What the screens report: a key such as "gacha/execute" with a value, or a tap on a theme.
partial class ShopScene
{
    /// <summary>
    /// Null for text that is neither true nor false, so that the "{ }" patterns in OnSelectAction
    /// don't match it.
    /// </summary>
    static bool? AsFlag(string value) => bool.TryParse(value, out var flag) ? flag : null;

    void OnSelectAction(string key, string value)
    {
        // The last slash divides the key: "gacha/execute" becomes "gacha" and "execute". A key
        // without a slash is ignored.
        var slash = key.LastIndexOf('/');
        if (slash < 0) return;

        // The order of the cases matters. Those for any area come first, so "store/close" closes
        // the screen and doesn't reach OnStoreAction. A header action whose value isn't a flag
        // fails its pattern and falls through to the handler of its area, if there is one.
        switch (key[..slash], key[(slash + 1)..], AsFlag(value))
        {
            case (_, "close", _): StartFaded(() => value == "" ? CloseToListsAsync() : CloseToStoreAsync(value)); break;
            case (_, "opened", _) when Enum.TryParse<StoreType>(value, out var type): OpenAnnounce(type); break;
            case (_, "header_show", { } show): HeaderShow(show); break;
            case (_, "how_to_header_show", { } show): SetActiveEventHeader(show, showCatalog: true); break;
            case (_, "header_front", { } release): BringHeaderToFront(release, useExtraArea: false); break;
            case (_, "header_extra_front", { } release): BringHeaderToFront(release, NeedsBreachTicket); break;
            case (_, "header_buttons", _): AdoptActionHeaders(NeedsBreachTicket); break;
            case ("gacha", var action, _): OnGachaAction(action, value); break;
            case ("lucky_bag", var action, _): OnLuckyBagAction(action, value); break;
            case ("store", var action, _): OnStoreAction(action, value); break;
            case ("event_ticket_lottery", var action, _): OnTicketEventAction(StoreType.EventTicketLottery, action, value); break;
            case ("camp_event", var action, _): OnTicketEventAction(StoreType.CampEvent, action, value); break;
            case ("reproduct_gacha_event", "change_category", var isPair):
                reproductGachaEventHandler.ChangeCategory(isPair == true);
                ChangeSelfMotionDisplay(isPair == true);
                break;
        }
    }

    /// <param name="value">The gacha's id; for a draw it may be followed by "-" and the store to return to.</param>
    void OnGachaAction(string action, string value)
    {
        // Null until a theme is loaded; story and movie then do nothing, and a draw stops in
        // OnLotteryGacha.
        var detail = model.Gacha.CurrentDetail;
        if (action == "story" && detail is not null) PlayStory(detail.StoryId, detail.CoordeInfo?.CoordinateList);
        if (action == "movie" && detail is not null) OpenMovie(model.Gacha.CurrentThemeId, detail.PvUrl, detail.Name).Forget(Left);

        var pieces = value.Split('-');
        // "1010-winterstore" gives gacha 1010 and the store "winterstore". The actions below need
        // a numeric id, even those that don't use it; a story or a movie has already been started
        // above.
        if (!int.TryParse(pieces[0], CultureInfo.InvariantCulture, out var gachaId)) return;

        var flow = action switch
        {
            "execute" => OnLotteryGacha(gachaId, reload: false, undoStoreId: pieces.ElementAtOrDefault(1) ?? ""),
            "execute_trial" => OnLotteryTrial7Gacha(gachaId),
            "ratio" => OpenGachaRatio(gachaId),
            "isLock" => OpenLockedPopup(detail?.LockedPageInfo),
            "exclusive_ticket_guide" => OpenExclusiveTicketPopup(),
            _ => Task.CompletedTask,
        };
        flow.Forget(Left);
    }

    /// <summary>
    /// Clears away the detail screen, whichever theme it belongs to. Called before the lists, a
    /// store or a result's scene takes its place. Setting shopSelector to null also matters to
    /// GachaAnimFinish, which reads it to learn whether a detail screen has opened again.
    /// </summary>
    void CloseDetail()
    {
        LayerHandler.ForceRemoveLayer(
            LayerType.Middle, SubLayerType.LootboxTryOnSelectLayer, SubLayerType.LootboxConfirm,
            SubLayerType.ReproductGachaEventTimerLayer);
        shopSelector?.Clear();
        shopSelector = null;
        if (!reproductGachaEventHandler.IsOpen) return;

        reproductGachaEventHandler.Clear();
        reproductGachaEventHandler.Close();
    }

    async Task CloseToListsAsync()
    {
        CloseDetail();
        // The lists come first, so that the memory event, if its flag was left in the temporary
        // data, opens over them.
        await OpenListsWithMusicAsync();
        if (TemporaryData.Pop(TemporaryKey.ReproductGachaEvent, false)) await OpenReproductGachaEvent(isGotoGacha: false);
    }

    Task CloseToStoreAsync(string storeId)
    {
        CloseDetail();
        return OpenStoreDirectly(storeId, category: "", isValidTerm: true);
    }

    /// <param name="shopCategory">The category on which a store opens.</param>
    void OnSelectTheme(string themeId, string shopCategory)
    {
        // A tap during a fade is dropped, not queued.
        if (isFading) return;

        var category = model.CurrentMainCategory;
        var isOnSale = model.LootBoxStatus == LootBoxStatusType.Normal;
        // Only the on-sale list of the Shop category is held to the start time. A theme that the
        // model doesn't know gives null, fails the pattern and is refused as well.
        if (category == MainCategory.Shop && isOnSale && model.Store.GetThemeData(themeId, category) is not { HasStarted: true }) return;
        if (!OnCheckSpecialGachaUnlockLv(category)) return;

        if (!isOnSale) ShowCurrency(category: null);
        StartFaded(() => OpenThemeAsync(themeId, shopCategory));
    }

    Task OpenThemeAsync(string themeId, string shopCategory)
    {
        var status = model.LootBoxStatus;
        // In these two categories the id must be a number, since int.Parse throws on anything
        // else. Elsewhere it stays a string and the model tells the kind of store.
        if (model.CurrentMainCategory is MainCategory.VoziGacha or MainCategory.ZoridoGacha)
            return OpenGachaDetail(int.Parse(themeId, CultureInfo.InvariantCulture), status, undoStoreId: "");

        return model.GetStoreType(themeId) switch
        {
            StoreType.LuckyBag or StoreType.LuckyBagQuenlow or StoreType.LuckyBagChoice => OpenLuckyShop(themeId, reload: false, status),
            StoreType.EventTicketLottery => OpenEventTicketLottery(status),
            StoreType.ReproductGachaEvent => OpenReproductGachaEvent(isGotoGacha: false),
            StoreType.CampEvent => OpenCampEvent(status, openCatalog: false),
            var type when type.IsStore() => OpenStore(themeId, shopCategory, reload: false, status),
            _ => Task.CompletedTask,
        };
    }
}
