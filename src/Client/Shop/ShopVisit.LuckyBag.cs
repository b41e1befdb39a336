/*
 * Shows a bag shop and carries a purchase from its confirm layer through the animation back to the
 * reloaded shop. OnLuckyBagAction receives the screen's action names and starts the matching flow;
 * "execute" leads to the confirm layer, then to the price check and DrawAndPlayAsync, then to
 * FinishLuckyBagAnim. The shop in use is kept in Model.Lucky, where the choice to spend a breach
 * ticket is also stored before the purchase runs. The way back reads the shop's id from there as
 * well.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.LuckyBag;

// A bag shop's screen, and the way from its buy button through the opening of the bag and back.
partial class ShopVisit
{
    /// <summary>So long a bag's items show before the way back is offered.</summary>
    const double BagResultSeconds = 2;

    static IEnumerable<string> ItemIdsOf(ShopReply shop) =>
    [
        .. shop.CoordinateList.SelectMany(outfit => outfit.Wearing?.ToIds() ?? []),
        .. shop.PotItems.Select(item => item.ItemId),
        .. shop.ItemList.Select(item => item.ItemId),
    ];

    /// <summary>If the shop can't be loaded, the lists show in its place.</summary>
    /// <param name="reload">The player comes back from a purchase.</param>
    async Task OpenLuckyShop(string shopId, bool reload, LootBoxStatusType lootBoxStatus)
    {
        // CurrentShopInfo is read only after this wait, since the load is what fills it.
        await Model.Lucky.LoadShopInfoAsync(shopId).WaitAsync(Gone);
        if (Model.Lucky.CurrentShopInfo is not { } shop)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        var selector = new LuckyBagSelector(App, Model.Store, shopId, shop, Stage);
        // Only Closed counts as not on sale, so a Trial status would still show the currency here.
        var isOnSale = lootBoxStatus != LootBoxStatusType.Closed;
        var headers = new ShopHeaderView
        {
            Kind = shop.StoreType,
            Scheme = "lucky_bag/",
            Currency = isOnSale ? MainCategory.Shop : null,
            HasBreachTickets = Model.NeedShowingBreachTicket(MainCategory.Shop, lootBoxStatus),
        };
        await ShowAsync(new(shopId, selector, lootBoxStatus, headers)
        {
            IsReturn = reload,
            ItemIds = ItemIdsOf(shop),
            StoryId = shop.StoryId,
            StoryOutfits = shop.CoordinateList,
            HasPreview = true,
            Lock = shop.LockedPageInfo,
        });
    }

    /// <param name="value">The shop's id for its odds, else a bag's.</param>
    void OnLuckyBagAction(string action, string value)
    {
        // Actions that arrive while no shop is loaded are dropped.
        if (Model.Lucky.CurrentShopInfo is not { } shop) return;
        // Handled apart from the switch because PlayStory returns no task; "story" then falls to
        // the default arm, which does nothing more.
        if (action == "story") PlayStory(shop.StoryId, shop.CoordinateList);

        // The meaning of value depends on the action: "ratio" brings the shop's id itself, while
        // "ratio_bag" brings a bag's id and takes the shop's from the model.
        var flow = action switch
        {
            "ratio" => OpenLuckyBagRatio(value, bagId: "", shop.StoreType),
            "ratio_bag" => OpenLuckyBagRatio(Model.Lucky.CurrentShopId, value, shop.StoreType),
            "execute" => OnPurchaseLuckyBag(shop, value),
            "isLock" => OpenLockedPopup(shop.LockedPageInfo),
            _ => Task.CompletedTask,
        };
        flow.Forget(Gone);
    }

    async Task OnPurchaseLuckyBag(ShopReply shop, string productId)
    {
        // Tested from left to right: a running draw or an unknown bag ends this before the confirm
        // layer is opened.
        if (isDrawing || shop.FindBag(productId) is not { } bag || await OpenOnceAsync<LootboxConfirmLayer>() is not { } confirm) return;

        var anim = shop.StoreType switch
        {
            StoreType.LuckyBagQuenlow => AnimType.LuckyBagQuenlow,
            StoreType.LuckyBagChoice => AnimType.LuckyBagChoice,
            _ => AnimType.LuckyBag,
        };
        var tickets = UserModel.Wallet.BreachTicket;
        // A ticket is spent only on a sold-out bag, and only if the player has one. The value is
        // set anew for every confirmation, so a true left by an earlier bag can't carry over to
        // this one.
        Model.Lucky.UseBreachTicket = bag.IsSoldOut() && tickets.HasTicket;
        Headers.StayAbove(confirm);
        // The subscription is tied to the confirm layer and ends with it.
        confirm.OpenWebObservable.Subscribe(page => Service.ItemDetail.OpenWebViewPopup(page, url: "")).AddTo(confirm);
        confirm.SetupForLuckyBag(
            shop.ShopName, bag.LuckyBagName, bag.Price, bag.BuyLimit, bag.BuyCount, Model.Lucky.UseBreachTicket ? tickets.TicketId : null,
            onExecute: () => ExecutePurchaseLuckyBag(anim, bag).Forget(Gone));
    }

    /// <summary>
    /// The price is compared when the player confirms, against the total at that moment. With a
    /// price of 500, a total of 499 opens the shortage dialog, while exactly 500 goes on to the
    /// purchase.
    /// </summary>
    Task ExecutePurchaseLuckyBag(AnimType anim, ProductInfo bag) => UserModel.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi < bag.Price
        ? OpenShortageDialog(CurrencyType.Vozi)
        : DrawAndPlayAsync(() => Model.Lucky.PurchaseAsync(bag), anim, needUnpauseBgm: true, () => FinishLuckyBagAnim().Forget(Gone));

    async Task FinishLuckyBagAnim()
    {
        // Ends early by throwing if the player leaves, so the result layer isn't opened over
        // another scene.
        await Wait.Seconds(BagResultSeconds, Gone);
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        choice.Setup(isRetry: false, Model.IsTutorial, isTrial: false, price: 0, StoreType.LuckyBag, confirmed =>
        {
            // The layer is set up without a retry, so a confirmed answer has no meaning here. The
            // IsClosing test keeps a second tap from starting CloseAnim twice.
            if (confirmed || choice.IsClosing) return;

            choice.Close();
            CloseAnim(ReturnAsync, unloadScene: true, needUnpauseBgm: false).Forget(Gone);
        });

        // Reload marks the page as a return. The shop reopens as Normal, whatever status it was
        // first opened with.
        Task ReturnAsync() => OpenLuckyShop(Model.Lucky.CurrentShopId, reload: true, LootBoxStatusType.Normal);
    }
}
