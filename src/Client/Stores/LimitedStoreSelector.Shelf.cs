namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Shop;

// What the shelf shows, and the poll that keeps its stock true.
partial class LimitedStoreSelector
{
    const int ReloadPauseMilliseconds = 3000;

    /// <summary>How often each tab of the Zorido store was shown. A product's unlocking plays the first time only.</summary>
    readonly Dictionary<ShopCategory, int> showCounts = [];

    IUserBreachTicketModel BreachTickets => UserModel.Wallet.BreachTicket;
    bool CanUseBreachTicket => lootBoxStatus == LootBoxStatusType.Normal && storeModel.Store.CanUseBreachTicket;
    bool ShowsBreachTicket => CanUseBreachTicket && (BreachTickets.HasTicket || BreachTickets.CanBuyTicket);

    /// <summary>The scene has loaded the store anew, after a purchase or an attempt at one.</summary>
    /// <param name="storeDetail">Null if that failed; the old one stays then.</param>
    public void UpdateStoreDetail(StoreDetailReply? storeDetail, bool purchaseSuccess)
    {
        if (storeDetail is not null)
        {
            cart.Replace(storeDetail);
            showCounts.Remove(ShopCategory.Fashion);
            showCounts.Remove(ShopCategory.Pot);
        }

        if (purchaseSuccess)
        {
            confirmation.Live()?.Close();
            cart.Clear();
        }
        else UpdateConfirmPurchase(cart.DropSoldOut());

        ShowCart();
        AnnounceUnlocked();
        FillShelf(currentCategory);
        RenewProduct();
        if (!IsConfirming && mixItemList is null) UpdateStock(requestInterval: true);
    }

    /// <summary>Asks again for what was refused. False if what a purchase or a badge has changed is still unknown.</summary>
    async Task<bool> RenewMissingAsync()
    {
        if (!IsZoridoShop) await UnlessCleared(UserModel.Wallet.RetryTicketsAsync());
        var store = storeModel.Store;
        if (store.CurrentDetail is not null) return true;

        await UnlessCleared(store.LoadDetailAsync(storeId));
        if (store.CurrentDetail is not null) UpdateStoreDetail(store.CurrentDetail, purchaseSuccess: false);
        return store.CurrentDetail is not null;
    }

    ClientItemMst? FirstItemOf(ProductInfo product) => product.ItemList is [var first, ..] ? Master.Item.GetOrDefault(first.ItemId) : null;

    IEnumerable<ProductInfo> ProductsOf(ShopCategory tab) =>
        Detail.ProductInfoList.Where(product => FirstItemOf(product)?.Category.Tab() == tab);

    /// <summary>The items of a product that the master knows.</summary>
    DisplayParam[] CreateParams(ProductInfo product) =>
    [
        .. from reward in product.ItemList
           let master = Master.Item.GetOrDefault(reward.ItemId)
           where master != null
           select new DisplayParam(displayId: 0, master, UserModel.OwnItem.HavingCount(master.Id))
           {
               ProductId = product.ProductId,
               Price = product.Price,
               FrameUrl = Detail.ProductFrameImageUrl,
               StockTextColor = Detail.StockTextColor.ToColor(),
           },
    ];

    /// <summary>A product stands on the shelf as its first item, and only if all its items are known.</summary>
    List<T> Showcase<T>(IEnumerable<ProductInfo> products, Func<ProductInfo, DisplayParam, T> describe) =>
    [
        .. from product in products
           let items = CreateParams(product)
           where items.Length > 0 && items.Length == product.ItemList.Count
           select describe(product, items[0]),
    ];

    void FillShelf(ShopCategory category)
    {
        if (category != currentCategory) lineup.ScrollToTop();
        currentCategory = category;
        if (IsZoridoShop)
        {
            var shown = showCounts.GetValueOrDefault(category);
            showCounts[category] = shown + 1;
            lineup.UpdateZoridoCloset(Showcase(ProductsOf(category), (product, item) => new DisplayLockItem(
                item, product.LockStatus, product.ConditionValue, shown, product.Limits().BuyLimit, product.Limits().BuyCount)));
            return;
        }

        var items = Showcase(Detail.ProductInfoList, (product, item) => new DisplayStockItem(
            item, product.Stock().Stock, product.Stock().StockStatus, product.Limits().BuyLimit, product.Limits().BuyCount));
        var ticketId = lootBoxStatus == LootBoxStatusType.Closed ? "" : BreachTickets.TicketId;
        lineup.UpdateVoziCloset(ticketId, ShowsBreachTicket, items, cart.IsInCart);
    }

    void AnnounceUnlocked()
    {
        footer.SetNewBadge(HasNews(ShopCategory.Fashion), HasNews(ShopCategory.Pot), HasNews(ShopCategory.Special));
        if (IsZoridoShop && (HasNews(ShopCategory.Fashion) || HasNews(ShopCategory.Pot)))
            Service.Header.AddToast(ToastType.Check, "新しいアイテムが購入できます");

        bool HasNews(ShopCategory tab) => ProductsOf(tab).Any(product => product.LockStatus == StoreProductLockStatus.Unlocked);
    }

    void ReloadStock()
    {
        footer.ReloadButtonInterval(ReloadPauseMilliseconds);
        UpdateStock(requestInterval: false);
    }

    /// <summary>Begins polling anew. The Zorido store has no stock to ask for.</summary>
    /// <param name="requestInterval">The stock is fresh, so the first poll waits its turn.</param>
    void UpdateStock(bool requestInterval)
    {
        if (!IsZoridoShop) StartPolling(requestInterval, Detail.StockUpdateIntervalMsec, UpdateStockAsync);
    }

    async Task UpdateStockAsync(CancellationToken stopped)
    {
        var stocks = await Network.TryCallAsync(
            to => new Store.StoreClient(to).GetStockedInfoAsync(new StoreGetRequest { StoreId = storeId }),
            useConnecting: false, repeatable: true);
        stopped.ThrowIfCancellationRequested();
        if (stocks is not null)
        {
            cart.UpdateStock(stocks);
            lineup.UpdateStock(stocks.StockList, ShowsBreachTicket);
        }
        if (cart.DropSoldOut().Count == 0) return;

        lineup.UpdateSelect();
        ShowCart();
        Service.Header.AddToast("カート内の商品が一部売り切れました");
    }
}
