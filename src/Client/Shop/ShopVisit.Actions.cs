namespace Varnel.Ostrel.Shop;

using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Stores;

// What the screens report: a key such as "gacha/execute" with a value.
partial class ShopVisit
{
    static bool? AsFlag(string value) => bool.TryParse(value, out var flag) ? flag : null;

    public void OnSelectAction(string key, string value)
    {
        var slash = key.LastIndexOf('/');
        if (slash < 0) return;

        switch (key[..slash], key[(slash + 1)..], AsFlag(value))
        {
            case (_, "close", _): StartFaded(() => value == "" ? CloseToListsAsync() : CloseToStoreAsync(value)); break;
            case (_, "opened", _) when Enum.TryParse<StoreType>(value, out var type): OpenAnnounce(type); break;
            case (_, "header_show", { } show): Headers.SetShown(show); break;
            case (_, "header_front" or "header_extra_front", { } release): Headers.MoveFront(withButtons: !release); break;
            case (_, "header_buttons", _): Headers.PlaceButtons(); break;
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
        var detail = Model.Gacha.CurrentDetail;
        if (action == "story" && detail is not null) PlayStory(detail.StoryId, detail.CoordeInfo?.CoordinateList);
        if (action == "movie" && detail is not null) OpenMovie(Model.Gacha.CurrentThemeId, detail.PvUrl, detail.Name).Forget(Gone);

        var pieces = value.Split('-');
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
        flow.Forget(Gone);
    }

    void CloseDetail()
    {
        LayerHandler.ForceRemoveLayer(
            LayerType.Middle, SubLayerType.LootboxTryOnSelectLayer, SubLayerType.LootboxConfirm,
            SubLayerType.ReproductGachaEventTimerLayer);
        page?.Selector.Clear();
        page = null;
        if (!reproductGachaEventHandler.IsOpen) return;

        reproductGachaEventHandler.Clear();
        reproductGachaEventHandler.Close();
    }

    async Task CloseToListsAsync()
    {
        CloseDetail();
        await OpenListsWithMusicAsync();
        if (TemporaryData.Pop(TemporaryKey.ReproductGachaEvent, false)) await OpenReproductGachaEvent(isGotoGacha: false);
    }

    Task CloseToStoreAsync(string storeId)
    {
        CloseDetail();
        return OpenStoreDirectly(storeId, category: "", isValidTerm: true);
    }

    Task OpenThemeAsync(ThemeItem theme, LootBoxStatusType status) => theme.StoreType switch
    {
        StoreType.Gacha => OpenGachaDetail(int.Parse(theme.Id, CultureInfo.InvariantCulture), status, undoStoreId: ""),
        StoreType.LuckyBag or StoreType.LuckyBagQuenlow or StoreType.LuckyBagChoice => OpenLuckyShop(theme.Id, reload: false, status),
        StoreType.EventTicketLottery => OpenEventTicketLottery(status),
        StoreType.ReproductGachaEvent => OpenReproductGachaEvent(isGotoGacha: false),
        StoreType.CampEvent => OpenCampEvent(status, openCatalog: false),
        var type when type.IsStore() => OpenStore(theme.Id, theme.SubType, reload: false, status),
        _ => Task.CompletedTask,
    };
}
