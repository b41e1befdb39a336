/*
 * Opens the limited stores, in Vozi or Zorido, and carries an order through payment, thanks and
 * refresh. A store comes from its list or directly by ID; both ways meet in the private OpenAsync,
 * which loads the detail, sets the main category and shows the screen. BuyAsync checks the
 * balance, buys, plays the thanks and ends in RefreshAsync, which brings wallet, headers and
 * screen up to date. The flow relies on Shop.Selector being the store's screen, and on the
 * category and status that were set when it opened.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Stores;

/// <summary>The stores, and the way from an order to the thanks.</summary>
/// <param name="iconOf">A currency's icon.</param>
public sealed class StoreFlow(ShopVisit shop, Func<CurrencyType, Sprite> iconOf) : ThemeFlow(shop)
{
    public override Task OpenAsync(ThemeItem theme, LootBoxStatusType status) => OpenAsync(theme.Id, theme.SubType, status);

    /// <summary>
    /// Opens a store that wasn't chosen in its list. That list is needed all the same: it tells whether breach tickets can be used.
    /// </summary>
    /// <param name="category">The tab to begin with; may be empty.</param>
    /// <param name="status">By default as ended if the list lacks the store, or its end has come.</param>
    public async Task OpenDirectlyAsync(string storeId, string category = "", LootBoxStatusType? status = null)
    {
        // And binds tighter than or: the default Zorido store always qualifies, another store just
        // if the link names both it and the Zorido shop.
        var isZorido = storeId == Master.Setting.Store!.DefaultZoridoStoreId
            || storeId == Shop.Destination.StoreId && Shop.Destination.Category == MainCategory.ZoridoShop;
        var tab = isZorido ? MainCategory.ZoridoShop : MainCategory.Shop;
        await Model.LoadThemeAsync(tab, LootBoxStatusType.Normal).WaitAsync(Gone);
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // Comparing with false sorts out a list that didn't load: Any then yields null, which
        // isn't false, so the store counts as open. A loaded list without the store, or with it
        // out of its time, yields false, and the store counts as ended.
        var hasEnded = Model.Store.GetThemes(tab)?.Any(theme => theme.Id == storeId && theme.IsEnableTime(now)) == false;
        await OpenAsync(storeId, category, status ?? (hasEnded ? LootBoxStatusType.Closed : LootBoxStatusType.Normal));
    }

    public override void OnAction(ShopAction action)
    {
        // Actions that arrive while another kind of screen is on show are dropped, also those
        // meant for the base class.
        if (Shop.Selector is not LimitedStoreSelector screen) return;

        switch (action)
        {
            case ShopAction.Purchase purchase: Shop.Start(() => BuyAsync(purchase.Order, screen)); break;
            // The store's ID goes along so that the gacha's screen can lead back here.
            case ShopAction.OpenGacha gacha: Shop.StartFaded(() => OpenGachaAsync(gacha.ThemeId, screen.Detail.StoreId)); break;
            case ShopAction.ShowFruitBook:
                Shop.Content.FruitCollection.OpenSelf(isTutorial: false, () => Shop.Start(() => RefreshAsync(screen, success: true)));
                break;
            default: base.OnAction(action); break;
        }
    }

    async Task OpenAsync(string storeId, string category, LootBoxStatusType status)
    {
        await Model.Store.LoadDetailAsync(storeId).WaitAsync(Gone);
        if (Model.Store.CurrentDetail is not { } detail)
        {
            await Shop.ShowListsAsync();
            return;
        }

        // The tab follows the currency of the loaded store, not the tab that the caller assumed.
        var tab = detail.CurrencyType == CurrencyType.Vozi ? MainCategory.Shop : MainCategory.ZoridoShop;
        var selector = new LimitedStoreSelector(
            Handlers, Model, Shop.Stage, storeId, category, detail, iconOf(detail.CurrencyType), Shop.App.Sound.PlaySystemSe);
        // RefreshAsync later reads this category and status back from the model to decide about
        // the breach tickets.
        Model.UpdateMainCategory(tab, status);
        // A Zorido store shows its currency whatever the status; a Vozi store shows it at normal
        // status.
        var headers = new ShopHeaderView
        {
            Kind = detail.StoreType,
            Currency = tab == MainCategory.ZoridoShop || status == LootBoxStatusType.Normal ? tab : null,
            HasBreachTickets = Model.NeedShowingBreachTicket(tab, status),
        };
        await Shop.ShowAsync(new(this, storeId, selector, status, headers)
        {
            ItemIds =
            [
                .. ItemIdsOf(detail.CoordeInfo),
                .. detail.ProductInfoList.SelectMany(product => product.ItemList, (_, item) => item.ItemId),
            ],
            Pictures = [detail.BackgroundImageUrl, detail.FrontImageUrl, detail.ProductFrameImageUrl],
            StoryId = detail.StoryId,
            StoryOutfits = detail.CoordeInfo?.CoordinateList,
            Lock = detail.LockedPageInfo,
        });

        // The notice is cleared once the store has been shown, not when it merely failed to load.
        if (detail.CurrencyType == CurrencyType.Zorido) await UserModel.Notice.RemoveAsync(NoticeType.ZoridoStore);
    }

    /// <summary>
    /// The store is closed before the gacha opens, so the two themes don't overlap.
    /// </summary>
    Task OpenGachaAsync(int themeId, string undoStoreId)
    {
        Shop.CloseTheme();
        return Shop.Gachas.OpenAsync(themeId, LootBoxStatusType.Normal, undoStoreId: undoStoreId);
    }

    async Task BuyAsync(StorePurchaseParam order, LimitedStoreSelector screen)
    {
        var wallet = UserModel.Wallet;
        var held = order.Currency == CurrencyType.Vozi
            ? wallet.ChangedVoziInfo.CurrentValue.TotalVozi
            : wallet.TotalZorido.CurrentValue;
        // An exact balance is enough: with 500 held, a price of 500 goes through and 501 opens the
        // dialog.
        if (held < order.Price)
        {
            await OpenShortageDialog(order.Currency);
            return;
        }

        LotteryItems? bought;
        // The loading layer is held just for the purchase and is released before the thanks, which
        // it would otherwise cover.
        using (await LayerHandler.HoldLoadingAsync()) bought = await Model.Store.BuyAsync(order.Price, order.Items).WaitAsync(Gone);
        // Null means that the purchase failed, perhaps because the tickets had changed, so they
        // are fetched again.
        if (bought is null) await wallet.RefreshTicketAsync().WaitAsync(Gone);
        else await ThankAsync(bought, screen);

        // Runs after a failure too, as the store's detail may be out of date; success then stays
        // false and the cart is kept.
        await RefreshAsync(screen, success: bought is not null);
    }

    /// <summary>The first model thanks the player, and then the goods show.</summary>
    async Task ThankAsync(LotteryItems bought, LimitedStoreSelector screen)
    {
        var presenter = Service.ItemGetAnimation;
        var thanks = await OpenAsync<ShopThankBuy>();
        var keeper = screen.Detail.CoordeInfo?.CoordinateList.FirstOrDefault();
        // Each step waits for the callback of the one before, so the thanks, the goods and the
        // bonus play one after another.
        await Callbacks.WaitAsync(done => thanks.Play(keeper, done), Gone);
        // Matches exactly one group with exactly one item. Two items, whether in one group or in
        // two, go to the list, as does an empty result. A single item with an amount of 2 is shown
        // as a pair unless it is of a function type; an item without master data counts as not
        // being one.
        if (bought.MainItems is not [[var item]])
        {
            var list = await OpenAsync<ItemGetMultiLayer>(LayerType.Middle);
            await Callbacks.WaitAsync(done => list.SetupForThankyou(bought.MainItems, done), Gone);
        }
        else if (item.Amount == 2 && item.Master?.Type.IsFunctionType() != true)
            await Callbacks.WaitAsync(done => presenter.PlayBivar([item, item], done), Gone);
        else await Callbacks.WaitAsync(done => presenter.PlayGet(item, done), Gone);

        await Callbacks.WaitAsync(done => presenter.PlayGet(bought.BonusItems, done, canGotoShop: true), Gone);
    }

    /// <param name="success">A purchase went through, so the cart closes, and is empty.</param>
    async Task RefreshAsync(LimitedStoreSelector screen, bool success)
    {
        // The balance is fetched again just if something has marked it as changed.
        if (UserModel.Wallet.CurrencyDirty) await UserModel.Wallet.LoadBalanceAsync().WaitAsync(Gone);
        // Has to come before UpdateStoreDetail, which is given the reloaded detail.
        await Model.Store.LoadDetailAsync(screen.Detail.StoreId).WaitAsync(Gone);
        var hasTickets = Model.NeedShowingBreachTicket(Model.CurrentMainCategory, Model.LootBoxStatus);
        Shop.Headers.Show(Shop.Headers.View with { HasBreachTickets = hasTickets });
        Shop.Headers.PlaceButtons();
        screen.UpdateStoreDetail(Model.Store.CurrentDetail, success);
        Service.QuestNotice.CheckProgress();
    }
}
