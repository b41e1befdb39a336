/*
 * Shows a store, takes its orders and keeps its screen up to date. OpenStore loads the detail,
 * downloads the assets, replaces the lists by a LimitedStoreSelector and sets the headers;
 * OpenStoreDirectly first finds out whether the store is still on sale. Taps arrive in
 * OnStoreAction. An order runs through BuyStoreItem, ThankAsync and UpdateStoreDetail, with
 * isBuying set all the way. As the player can leave during an await, shopSelector is compared
 * again before the screen is touched.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Stores;

// A store's screen, and the way from its order to the thanks.
partial class ShopScene
{
    [FromTemplate] Sprite voziSprite = null!, zoridoSprite = null!;

    /// <summary>From an order until the store is up to date again; another one isn't taken meanwhile.</summary>
    bool isBuying;

    /// <summary>
    /// Joins the items worn by the models with the items of each product, as both are needed before
    /// the store can show.
    /// </summary>
    static IEnumerable<string> ItemIdsOf(StoreDetailReply detail) =>
        [.. ItemIdsOf(detail.CoordeInfo), .. detail.ProductInfoList.SelectMany(product => product.ItemList, (_, item) => item.ItemId)];

    void OnStoreAction(string action, string value)
    {
        // Null when no store is on show, for example in a bag shop, and the tap is then dropped.
        var detail = (shopSelector as LimitedStoreSelector)?.Detail;
        if (detail is null) return;

        if (action == "story") PlayStory(detail.StoryId, detail.CoordeInfo?.CoordinateList);
        if (action == "isLock") OpenLockedPopup(detail.LockedPageInfo).Forget(Left);
        // An order that can't be read gives null and is ignored. The detail is passed along as it
        // was at the tap.
        if (action == "purchase" && Json.Read<StorePurchaseParam>(value) is { } order) BuyStoreItem(order, detail).Forget(Left);
        if (action == "fruit") content.FruitCollection.OpenSelf(isTutorial: false, () => UpdateStoreDetail(success: true).Forget(Left));
    }

    /// <summary>If the store can't be loaded, the lists show in its place.</summary>
    /// <param name="category">The tab to begin with; may be empty.</param>
    async Task OpenStore(string storeId, string category, bool reload, LootBoxStatusType lootBoxStatus)
    {
        await model.Store.LoadDetailAsync(storeId).WaitAsync(Left);
        if (model.Store.CurrentDetail is not { } detail)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        var isVozi = detail.CurrencyType == CurrencyType.Vozi;
        var selector = new LimitedStoreSelector(
            AppHandlers, model, selectorUtility, storeId, category, detail, isVozi ? voziSprite : zoridoSprite, OpenOtherGacha,
            key => SoundHandler.PlaySystemSe(key));
        var story = Master.ShopStory.GetOrDefault(detail.StoryId);
        // The tab follows the currency, Shop for Vozi and ZoridoShop otherwise. It must be set
        // before the headers, because NeedsBreachTicket reads tab and status from the model.
        model.UpdateMainCategory(isVozi ? MainCategory.Shop : MainCategory.ZoridoShop, lootBoxStatus);
        await WhileConnecting(async () =>
        {
            await ItemAssetsDownloadRequest(ItemIdsOf(detail)).WaitAsync(Left);
            RemoveThemeLists();
            // Set only after the download and the removal of the lists; from here on taps reach
            // this store.
            shopSelector = selector;
            string[] pictures = [detail.BackgroundImageUrl, detail.FrontImageUrl, detail.ProductFrameImageUrl, story?.ImageUrl ?? ""];
            await AssetLoader.RawImage.PreloadAsync(pictures, Left);
            await selector.LoadAsync("store/", reload, lootBoxStatus, OnSelectAction, Logger);
            await ShowStoreHeadersAsync(detail, lootBoxStatus, hasStory: story is not null);
        });
        currentInvitationId = detail.LockedPageInfo?.InvitationId ?? "";

        if (story is not null && model.NeedShowStory(storeId, StoreType.BrandStore, lootBoxStatus))
        {
            selector.PlayMusic();
            PlayStory(detail.StoryId, detail.CoordeInfo?.CoordinateList, () => selector.DisplayLayer(preview: false));
        }
        else selector.DisplayLayer(preview: false);

        // The notice goes only once the store has been loaded, so a failed attempt leaves it in
        // place.
        if (selector.IsZoridoShop) await UserModel.Notice.RemoveAsync(NoticeType.ZoridoStore);
    }

    /// <summary>A store that isn't reached by its list needs that list all the same: it tells whether breach tickets can be used.</summary>
    /// <param name="isValidTerm">Even so the store opens as ended if the list lacks it, or its end has come.</param>
    async Task OpenStoreDirectly(string storeId, string category, bool isValidTerm)
    {
        // Zorido if it is the default Zorido store, or if the scene was sent to this very store
        // under the ZoridoShop tab. The detail isn't loaded yet, so its currency can't be asked.
        var isZorido = storeId == Master.Setting.Store!.DefaultZoridoStoreId
            || storeId == destination.StoreId && destination.Category == MainCategory.ZoridoShop;
        var tab = isZorido ? MainCategory.ZoridoShop : MainCategory.Shop;
        await model.LoadThemeAsync(tab, LootBoxStatusType.Normal).WaitAsync(Left);
        // A store missing from the list gives null, which isn't equal to true and so counts as not
        // on sale. Even with isValidTerm true it then opens as Closed.
        var isOnSale = model.Store.GetThemeData(storeId, tab)?.IsEnableTime(TimeUtility.GetCurrentUnixTimestampMillis()) == true;
        await OpenStore(storeId, category, reload: false, isValidTerm && isOnSale ? LootBoxStatusType.Normal : LootBoxStatusType.Closed);
    }

    void OpenOtherGacha(int themeId, LootBoxStatusType lootBoxStatus, string undoStoreId)
    {
        // A second tap during the fade would otherwise start another change of screen.
        if (isFading) return;

        StartFaded(() =>
        {
            CloseDetail();
            return OpenGachaDetail(themeId, lootBoxStatus, undoStoreId);
        });
    }

    async Task ShowStoreHeadersAsync(StoreDetailReply detail, LootBoxStatusType lootBoxStatus, bool hasStory)
    {
        var isOnSale = lootBoxStatus != LootBoxStatusType.Closed;
        UpdateTitle(detail.StoreType);
        // Zorido shows even in an ended store; a Vozi store shows Vozi while on sale and no
        // currency once it is Closed.
        ShowCurrency(detail.CurrencyType == CurrencyType.Zorido ? MainCategory.ZoridoShop : isOnSale ? MainCategory.Shop : null);
        HideEventHeaders();
        await SetShowExclusiveTicketHeader(model.CurrentMainCategory, show: false);
        storyHeader.UpdateStatus("store/", hasStory);
        movieHeader.UpdateStatus("", enable: false);
        // An ended store leaves the breach tickets alone and only puts the buttons in their usual
        // place.
        if (isOnSale) await ShowBreachTicketsAsync();
        else AdoptActionHeaders(useExtraArea: false);
    }

    async Task ShowBreachTicketsAsync()
    {
        await SetShowBreachTicketHeader(NeedsBreachTicket);
        // Must follow the line above: a header made there puts the buttons in the usual area, and
        // this moves them to the extra one if the ticket needs the room.
        AdoptActionHeaders(useExtraArea: NeedsBreachTicket);
    }

    async Task BuyStoreItem(StorePurchaseParam order, StoreDetailReply detail)
    {
        // The flag is set further down, but no await lies between for an order that goes through,
        // so two quick taps can't both start a purchase.
        if (isBuying) return;

        var wallet = UserModel.Wallet;
        var held = order.currencyType == CurrencyType.Vozi
            ? wallet.ChangedVoziInfo.CurrentValue.TotalVozi
            : wallet.TotalZorido.CurrentValue;
        // Holding exactly the price is enough. A shortage returns before isBuying is set, so the
        // player can order again at once.
        if (held < order.price)
        {
            await OpenShortageDialog(order.currencyType);
            return;
        }

        isBuying = true;
        try
        {
            // Stays null if the purchase brings nothing back; then there are no thanks.
            LotteryItems? bought = null;
            await WhileConnecting(async () => bought = await model.Store.BuyAsync(order.price, order.items).WaitAsync(Left));
            if (bought is not null) await ThankAsync(bought, detail.CoordeInfo?.CoordinateList.FirstOrDefault());
            // Runs after a failed purchase too, so that the store shows its present state, but
            // success is false then and the cart is kept.
            await UpdateStoreDetail(success: bought is not null);
        }
        finally
        {
            // Cleared even when a step fails or is cancelled, or the store would take no more
            // orders.
            isBuying = false;
        }
    }

    /// <summary>The first model steps forward to thank the player, and then the goods show.</summary>
    async Task ThankAsync(LotteryItems bought, Coordinate? keeper)
    {
        var presenter = Service.ItemGetAnimation;
        var thanks = await OpenAsync<ShopThankBuy>();
        var behindCounter = avorinController.GetAvorins().FirstOrDefault()?.RootObject;
        // Hidden while the thanks play, so that the model isn't seen in two places; with no model
        // there, nothing happens.
        behindCounter?.Active = false;
        await Callbacks.WaitAsync(done => thanks.Play(keeper, done), Left);
        behindCounter?.Active = true;
        // The pattern fits only a single group with a single item; two groups, or one group of two
        // items, go to the list. A lone item of amount 2 that isn't of a function type is shown as
        // a pair, and with amount 1 or 3 it is shown once.
        if (bought.MainItems is not [[var item]])
        {
            var list = await OpenAsync<ItemGetMultiLayer>(LayerType.Middle);
            await Callbacks.WaitAsync(done => list.SetupForThankyou(bought.MainItems, done), Left);
        }
        else if (item.Amount == 2 && item.Master?.Type.IsFunctionType() != true)
            await Callbacks.WaitAsync(done => presenter.PlayBivar([item, item], done), Left);
        else await Callbacks.WaitAsync(done => presenter.PlayGet(item, done), Left);

        // Waits for the goods above to finish, so that the bonus doesn't cover them.
        await Callbacks.WaitAsync(done => presenter.PlayGet(bought.BonusItems, done, canGotoShop: true), Left);
    }

    /// <param name="success">A purchase went through, so the cart is emptied.</param>
    async Task UpdateStoreDetail(bool success)
    {
        // Nothing to refresh if the player is no longer in a store.
        if (shopSelector is not LimitedStoreSelector selector) return;

        await model.Store.LoadDetailAsync(selector.Detail.StoreId).WaitAsync(Left);
        if (shopSelector == selector) await ShowBreachTicketsAsync();
        // Compared a second time because showing the breach tickets awaits as well, and the player
        // may have left during it.
        if (shopSelector == selector) selector.UpdateStoreDetail(model.Store.CurrentDetail, success);
        // Runs even if the player has left the store meanwhile, as a purchase can advance quests
        // all the same.
        Service.QuestNotice.CheckProgress();
    }
}
