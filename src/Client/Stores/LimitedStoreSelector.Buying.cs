/*
 * Leads from a tap on a product to an order. OpenProductAsync opens the detail that DetailOf
 * builds, and the store's kind decides which info, and so which OnBuy, it carries. A cart store's
 * button toggles the product in the cart, while the others order at once through PurchaseAction;
 * the confirmation orders the whole cart. Changes to the cart pass through ReportCart, which keeps
 * lineup, toast and footer in step.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Shop;

// From a tap on a product to the order: its detail, the cart and the confirmation.
partial class LimitedStoreSelector
{
    /// <summary>
    /// ReportCart looks its message up by index, so a change without an entry here would throw.
    /// </summary>
    static readonly Dictionary<StoreCart.Change, string> CartMessages = new()
    {
        [StoreCart.Change.Added] = "カートに追加しました",
        [StoreCart.Change.Removed] = "カートから削除しました",
        [StoreCart.Change.SoldOut] = "商品が売り切れています",
        [StoreCart.Change.LimitReached] = "これ以上購入できません",
    };

    /// <summary>
    /// The popup last opened. It stays here after closing, so IsConfirming must be asked before it
    /// is used.
    /// </summary>
    ShopConfirmPurchase? confirmation;
    /// <summary>
    /// Not reset when the detail closes. RenewProduct uses it only while a detail is open.
    /// </summary>
    string shownProductId = "";

    string InvitationId => Detail.LockedPageInfo?.InvitationId ?? "";
    bool IsConfirming => confirmation.Live() is { IsClosing: false };

    void OnSelectLineupItem(string productId) => OpenProductAsync(productId).Forget(Cleared);

    async Task OpenProductAsync(string productId)
    {
        if (!await RenewMissingAsync()) return;
        if (cart.Find(productId) is not { } product || DetailOf(product) is not { IsValid: true } detail) return;

        // Set before the detail opens, so that RenewProduct finds the right product as soon as the
        // sheet is there.
        shownProductId = productId;
        var opening = Service.ItemDetail.OpenForShop(
            product.ItemList[0], detail, Detail.IsLocked, ExplainLock, InvitationId, lootBoxStatus, onClose: ShowHeaderButtons);
        await UnlessCleared(opening);
        // The task was already awaited above, and this reads its result. If the detail didn't
        // open, the headers stay as they are.
        if (await opening) Action(new ShopAction.RaiseHeaders(WithButtons: false));
    }

    /// <summary>The product on show may have been unlocked in the fruit book.</summary>
    void RenewProduct()
    {
        // SetupFlavor alone is enough: it fills the buttons and the lock anew, and leaves name and
        // price as they were.
        if (LayerHandler.Find<ShopItemDetail>() is { } open && cart.Find(shownProductId) is { } product && DetailOf(product) is { } detail)
            open.SetupFlavor(detail, Detail.IsLocked, ExplainLock, InvitationId, lootBoxStatus);
    }

    void ExplainLock() => Action(new ShopAction.ExplainLock());

    /// <summary>Null for an item that the master doesn't know.</summary>
    StoreItemDetail? DetailOf(ProductInfo product)
    {
        if (FirstItemOf(product) is not { } master) return null;

        // Unlimited stock becomes -1, which keeps it apart from 0 for none left.
        var stock = product.Stock().StockStatus == StockStatus.InfiniteStock ? -1 : product.Stock().Stock;
        // The detail with single and pair buttons needs a discount tier for exactly two pieces,
        // because it quotes a price for the pair.
        var isSingle = Detail.StoreType == StoreType.BrandStoreSingle && cart.Discounts.Any(tier => tier.Count == 2);
        return new(product.Price, currencySprite, product.Limits().BuyCount, product.Limits().BuyLimit, stock)
        {
            Zorido = IsZoridoShop ? ZoridoInfo(product) : null,
            VoziCart = !IsZoridoShop && Detail.StoreType.HasCart() ? CartInfo(product) : null,
            VoziSingle = !IsZoridoShop && isSingle ? SingleInfo(product, master) : null,
        };
    }

    /// <summary>A product's detail has covered the story's button. The cart, which may follow, does so too.</summary>
    void ShowHeaderButtons()
    {
        if (!IsConfirming) Action(new ShopAction.PlaceHeaderButtons());
    }

    ZoridoStoreItemDetailInfo ZoridoInfo(ProductInfo product)
    {
        var isLocked = product.LockStatus == StoreProductLockStatus.Locked;
        var limits = product.Limits();
        // A BuyLimit of -1 means no limit. With a limit of 3, a BuyCount of 2 passes and 3
        // doesn't.
        var canBuy = !isLocked && UserModel.Wallet.TotalZorido.CurrentValue >= product.Price
            && (limits.BuyLimit == -1 || limits.BuyCount < limits.BuyLimit);
        // Stock is passed only if the player can buy. Otherwise it is null, and the detail shows
        // no sold-out mark either.
        return new(
            canBuy ? product.Stock() : null, product.Description,
            LockText: isLocked ? $"このアイテムはバッジ{product.ConditionValue}個から購入\nできるようになります" : "",
            LockConditionEvent: () => Action(new ShopAction.ShowFruitBook()), "購入する", canBuy,
            OnBuy: _ => PurchaseAction(cart.Order(product.ProductId, count: 1, useBreachTicket: false)));
    }

    VoziCartStoreItemDetailInfo CartInfo(ProductInfo product)
    {
        var next = cart.NextDiscountRate(cart.Count);
        var ticket = BreachTicketFor(product);
        // With 2 in the cart and the next tier at 3 pieces, the difference is 1. The subtraction
        // comes before the ??, so without a next tier it yields null and then -1, and the rate
        // becomes -1 too.
        return new(
            product.Stock(), next?.Count - cart.Count ?? -1, next?.Rate ?? -1, product.Description,
            cart.IsInCart(product.ProductId) ? "カートから削除" : "カートに入れる", ticket,
            OnBuy: _ => UpdateInCart(product.ProductId, ticket.Use));
    }

    VoziSingleStoreItemDetailInfo SingleInfo(ProductInfo product, ClientItemMst master)
    {
        var ticket = BreachTicketFor(product);
        // The pair's price comes from asking the cart for the same product twice, so the store's
        // discounts decide it. The count from the tapped button goes into the order unchanged.
        return new(
            master.Category, product.Stock(), cart.CalcPrice([product.ProductId, product.ProductId]).DistouncPrice, product.Description,
            "購入する", Offer(1), Offer(2), ticket, OnBuy: count => PurchaseAction(cart.Order(product.ProductId, count, ticket.Use)));

        string Offer(int count) => ticket.Show ? $"<size=23>zuとおとりおき券</size>\n<size=19>を使用して{count}個購入する</size>" : $"{count}個購入する";
    }

    BreachTicketOffer BreachTicketFor(ProductInfo product)
    {
        var limits = product.Limits();
        // A ticket is offered only when the store has none left and the player is still below the
        // limit, where any negative limit means none. How many tickets the player holds doesn't
        // matter here: that count goes along as a property, which the detail follows.
        var show = ShowsBreachTicket && product.Stock().StockStatus == StockStatus.NoStock
            && (limits.BuyLimit < 0 || limits.BuyCount < limits.BuyLimit);
        return new(BreachTickets.TicketId, show, BreachTickets.GetCountProperty());
    }

    void UpdateInCart(string productId, bool useBreachTicket)
    {
        // An id that the cart can't find is passed over, without a toast.
        if (cart.Find(productId) is { } product) ReportCart(cart.Toggle(product, useBreachTicket));
    }

    void AllInCart()
    {
        // Only the toast and the display depend on what AddAll answers. The confirmation opens
        // either way.
        if (cart.AddAll()) ReportCart(StoreCart.Change.Added);
        OpenConfirmPurchase();
    }

    void ReportCart(StoreCart.Change change)
    {
        lineup.UpdateSelect();
        Service.Header.AddToast(ToastType.Check, CartMessages[change], ToastTag.AddCart);
        footer.DelayUpdateDisplay(cart.Count, cart.CalcDiscountRate(cart.Count));
    }

    void ShowCart() => footer.UpdateDisplay(cart.Count, cart.CalcDiscountRate(cart.Count));

    void OpenConfirmPurchase() => OpenConfirmPurchaseAsync().Forget(Cleared);

    async Task OpenConfirmPurchaseAsync()
    {
        StopPolling();
        var popup = await ShowAsync<ShopConfirmPurchase>();
        // The same popup may come back, and it already has its subscriptions. Adding them again
        // would open the web page twice for one tap.
        if (popup != confirmation)
        {
            confirmation = popup;
            popup.OpenWebObservable.Subscribe(page => Service.ItemDetail.OpenWebViewPopup(page, url: "")).AddTo(popup);
            popup.OnCloseAction(() => Action(new ShopAction.RaiseHeaders(WithButtons: true)));
        }

        popup.Setup(
            LinesOf(withTicket: false), LinesOf(withTicket: true), cart.Price, cart.Discounts, BreachTickets.GetCountProperty(),
            OnRemoveFromCart, OnSelectedPurchase);
        Action(new ShopAction.RaiseHeaders(WithButtons: false));
    }

    void UpdateConfirmPurchase(IEnumerable<string> soldOutIds)
    {
        if (!IsConfirming) return;

        // Sold-out products go ahead of the ticket lines in the second list, marked as not using a
        // ticket.
        StorePurchaseItem[] special = [.. CreatePurchaseItems(soldOutIds, useBreachTicket: false), .. LinesOf(withTicket: true)];
        confirmation!.UpdateList(LinesOf(withTicket: false), special, cart.Price, cart.Discounts);
        Action(new ShopAction.RaiseHeaders(WithButtons: false));
    }

    /// <summary>
    /// Each line's value tells whether it uses a ticket, so a product falls into just one of the
    /// two lists.
    /// </summary>
    StorePurchaseItem[] LinesOf(bool withTicket) =>
        CreatePurchaseItems(cart.Lines.Where(line => line.Value == withTicket).Select(line => line.Key), withTicket);

    /// <summary>
    /// Keeps the order of the ids and leaves out products whose first item the master doesn't know.
    /// Each id must be one that cart.Find can resolve.
    /// </summary>
    StorePurchaseItem[] CreatePurchaseItems(IEnumerable<string> productIds, bool useBreachTicket) =>
    [
        .. from id in productIds
           let product = cart.Find(id)!
           let master = FirstItemOf(product)
           where master != null
           select new StorePurchaseItem(id, master, product.Price, useBreachTicket),
    ];

    void OnRemoveFromCart(string productId)
    {
        // UpdateInCart toggles, so for a product already removed, a second tap would put it back
        // in.
        if (!cart.IsInCart(productId)) return;

        UpdateInCart(productId, useBreachTicket: false);
        UpdateConfirmPurchase(soldOutIds: []);
    }

    void OnSelectedPurchase(bool buy, int price)
    {
        // The price shown to the player goes into the cart's order. Declining orders nothing and
        // updates the stock instead.
        if (buy) PurchaseAction(cart.Order(price));
        else UpdateStock(requestInterval: false);
    }

    void PurchaseAction(StorePurchaseParam order) => Action(new ShopAction.Purchase(order));
}
