/*
 * Shows a store and takes its orders, from the balance check through the purchase and the thanks
 * to the refreshed screen. OpenStore does the loading and showing; OpenStoreDirectly comes before
 * it when the store's list hasn't been loaded and its status must be worked out. The selector on
 * the page passes its actions to OnStoreAction, which sends an order to BuyStoreItem. While
 * isBuying is set, a further order is dropped. UpdateStoreDetail reloads the detail into the
 * selector already on show instead of building a new page.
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
partial class ShopVisit
{
    /// <summary>From an order until the store is up to date again; another one isn't taken meanwhile.</summary>
    bool isBuying;

    static IEnumerable<string> ItemIdsOf(StoreDetailReply detail) =>
        [.. ItemIdsOf(detail.CoordeInfo), .. detail.ProductInfoList.SelectMany(product => product.ItemList, (_, item) => item.ItemId)];

    void OnStoreAction(string action, string value)
    {
        // The cast gives null if another kind of page is open, or none, so late actions from a
        // closed store have no effect.
        var detail = (page?.Selector as LimitedStoreSelector)?.Detail;
        if (detail is null) return;

        if (action == "story") PlayStory(detail.StoryId, detail.CoordeInfo?.CoordinateList);
        if (action == "isLock") OpenLockedPopup(detail.LockedPageInfo).Forget(Gone);
        // An order that reads as null is dropped here, before the balance is looked at.
        if (action == "purchase" && Json.Read<StorePurchaseParam>(value) is { } order) BuyStoreItem(order, detail).Forget(Gone);
        // The callback refreshes with success set, so the selector treats it as it does a finished
        // purchase.
        if (action == "fruit") Content.FruitCollection.OpenSelf(isTutorial: false, () => UpdateStoreDetail(success: true).Forget(Gone));
    }

    /// <summary>If the store can't be loaded, the lists show in its place.</summary>
    /// <param name="category">The tab to begin with; may be empty.</param>
    async Task OpenStore(string storeId, string category, bool reload, LootBoxStatusType lootBoxStatus)
    {
        await Model.Store.LoadDetailAsync(storeId).WaitAsync(Gone);
        if (Model.Store.CurrentDetail is not { } detail)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        // The tab follows the loaded detail's currency, not the id: Vozi belongs to Shop, and any
        // other currency to ZoridoShop.
        var tab = detail.CurrencyType == CurrencyType.Vozi ? MainCategory.Shop : MainCategory.ZoridoShop;
        var selector = new LimitedStoreSelector(
            App, Model, Stage, storeId, category, detail, iconOf(detail.CurrencyType), OpenOtherGacha, App.Sound.PlaySystemSe);
        // Has to be set by the time the store is in use, since UpdateStoreDetail later reads
        // CurrentMainCategory to decide on the breach tickets.
        Model.UpdateMainCategory(tab, lootBoxStatus);
        // A Zorido store shows its currency even when Closed; a Shop store shows it only while it
        // isn't.
        var headers = new ShopHeaderView
        {
            Kind = detail.StoreType,
            Scheme = "store/",
            Currency = tab == MainCategory.ZoridoShop || lootBoxStatus != LootBoxStatusType.Closed ? tab : null,
            HasBreachTickets = Model.NeedShowingBreachTicket(tab, lootBoxStatus),
        };
        await ShowAsync(new(storeId, selector, lootBoxStatus, headers)
        {
            IsReturn = reload,
            ItemIds = ItemIdsOf(detail),
            Pictures = [detail.BackgroundImageUrl, detail.FrontImageUrl, detail.ProductFrameImageUrl],
            StoryId = detail.StoryId,
            StoryOutfits = detail.CoordeInfo?.CoordinateList,
            Lock = detail.LockedPageInfo,
        });
        // Comes after ShowAsync, so the notice remains if the player leaves before the store is
        // shown.
        if (selector.IsZoridoShop) await UserModel.Notice.RemoveAsync(NoticeType.ZoridoStore);
    }

    /// <summary>A store that isn't reached by its list needs that list all the same: it tells whether breach tickets can be used.</summary>
    /// <param name="isValidTerm">Even so the store opens as ended if the list lacks it, or its end has come.</param>
    async Task OpenStoreDirectly(string storeId, string category, bool isValidTerm)
    {
        // The detail isn't loaded yet, so its currency can't be asked. The store counts as Zorido
        // if it is the default one, or if the destination names both this store and that category.
        var isZorido = storeId == Master.Setting.Store!.DefaultZoridoStoreId
            || storeId == destination.StoreId && destination.Category == MainCategory.ZoridoShop;
        var tab = isZorido ? MainCategory.ZoridoShop : MainCategory.Shop;
        // The list must be in the model before GetThemeData looks the store up in it.
        await Model.LoadThemeAsync(tab, LootBoxStatusType.Normal).WaitAsync(Gone);
        // A store missing from the list yields null, and null == true is false, so it opens as
        // Closed.
        var isOnSale = Model.Store.GetThemeData(storeId, tab)?.IsEnableTime(TimeUtility.GetCurrentUnixTimestampMillis()) == true;
        await OpenStore(storeId, category, reload: false, isValidTerm && isOnSale ? LootBoxStatusType.Normal : LootBoxStatusType.Closed);
    }

    void OpenOtherGacha(int themeId, LootBoxStatusType lootBoxStatus, string undoStoreId)
    {
        // The old page is closed inside the faded step and before the gacha is loaded, so both
        // belong to one transition.
        StartFaded(() =>
        {
            CloseDetail();
            return OpenGachaDetail(themeId, lootBoxStatus, undoStoreId);
        });
    }

    async Task BuyStoreItem(StorePurchaseParam order, StoreDetailReply detail)
    {
        // Nothing is awaited between this test and setting the flag for an order that can be paid,
        // so two quick orders can't both get past.
        if (isBuying) return;

        var wallet = UserModel.Wallet;
        // A currency other than Vozi is measured against the Zorido balance.
        var held = order.currencyType == CurrencyType.Vozi
            ? wallet.ChangedVoziInfo.CurrentValue.TotalVozi
            : wallet.TotalZorido.CurrentValue;
        // Holding exactly the price is enough: 300 held for 300 passes, 299 opens the dialog and
        // ends the order without setting isBuying.
        if (held < order.price)
        {
            await OpenShortageDialog(order.currencyType);
            return;
        }

        isBuying = true;
        try
        {
            LotteryItems? bought = null;
            // The result leaves the lambda through the captured variable, because WhileConnecting
            // returns a plain task; it stays null if nothing was bought.
            await WhileConnecting(async () => bought = await Model.Store.BuyAsync(order.price, order.items).WaitAsync(Gone));
            if (bought is not null) await ThankAsync(bought, detail.CoordeInfo?.CoordinateList.FirstOrDefault());
            // Also runs when the purchase gave nothing, so the store is brought up to date while
            // success false leaves the cart as it is.
            await UpdateStoreDetail(success: bought is not null);
        }
        finally
        {
            // Reached on failure and cancellation too; otherwise the flag would stay set and later
            // orders would be refused.
            isBuying = false;
        }
    }

    /// <summary>The first Model steps forward to thank the player, and then the goods show.</summary>
    async Task ThankAsync(LotteryItems bought, Coordinate? keeper)
    {
        var presenter = Service.ItemGetAnimation;
        var thanks = await OpenAsync<ShopThankBuy>();
        // Null if the stage holds no Avorin; the two assignments to Active are then skipped.
        var behindCounter = Stage.Avorin.GetAvorins().FirstOrDefault()?.RootObject;
        behindCounter?.Active = false;
        await Callbacks.WaitAsync(done => thanks.Play(keeper, done), Gone);
        behindCounter?.Active = true;
        // Matches exactly one group holding exactly one item. Two groups of one item, or one group
        // of two, go to the list layer. A single item with Amount 2 plays as a pair unless its
        // master is a function type, and a missing master doesn't prevent that; Amount 1 or 3
        // plays as a plain get.
        if (bought.MainItems is not [[var item]])
        {
            var list = await OpenAsync<ItemGetMultiLayer>(LayerType.Middle);
            await Callbacks.WaitAsync(done => list.SetupForThankyou(bought.MainItems, done), Gone);
        }
        else if (item.Amount == 2 && item.Master?.Type.IsFunctionType() != true)
            await Callbacks.WaitAsync(done => presenter.PlayBivar([item, item], done), Gone);
        else await Callbacks.WaitAsync(done => presenter.PlayGet(item, done), Gone);

        // Waits its turn behind the main goods, as each presentation above is awaited until its
        // done callback runs.
        await Callbacks.WaitAsync(done => presenter.PlayGet(bought.BonusItems, done, canGotoShop: true), Gone);
    }

    /// <param name="success">A purchase went through, so the cart is emptied.</param>
    async Task UpdateStoreDetail(bool success)
    {
        if (page?.Selector is not LimitedStoreSelector selector) return;

        await Model.Store.LoadDetailAsync(selector.Detail.StoreId).WaitAsync(Gone);
        // The page may have changed during the load. Comparing with the selector from before keeps
        // this store's data off another page, even another store's.
        if (page?.Selector != selector) return;

        Headers.Show(Headers.View with { HasBreachTickets = Model.NeedShowingBreachTicket(Model.CurrentMainCategory, page.Status) });
        Headers.PlaceButtons();
        selector.UpdateStoreDetail(Model.Store.CurrentDetail, success);
        Service.QuestNotice.CheckProgress();
    }
}
