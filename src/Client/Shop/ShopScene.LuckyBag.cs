/*
 * Shows a bag shop and carries a purchase from the question through the animation back to the
 * shop. OpenLuckyShop loads the shop, prepares headers and assets, and puts a LuckyBagSelector in
 * shopSelector; a story may play before the screen displays. Taps arrive in OnLuckyBagAction. A
 * purchase goes from OnPurchaseLuckyBag to ExecutePurchaseLuckyBag and then to FinishLuckyBagAnim,
 * which opens the same shop again with reload set.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.LuckyBag;

// A bag shop's screen, and the way from its buy button through the opening of the bag and back.
partial class ShopScene
{
    const string LuckyBagScheme = "lucky_bag/";

    /// <summary>So long a bag's items show before the way back is offered.</summary>
    const double BagResultSeconds = 2;

    /// <summary>
    /// Names what has to be downloaded before the shop shows. Outfits without Wearing add nothing,
    /// and an id that occurs twice is listed twice.
    /// </summary>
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
        await model.Lucky.LoadShopInfoAsync(shopId).WaitAsync(Left);
        if (model.Lucky.CurrentShopInfo is not { } shop)
        {
            await OpenListsWithMusicAsync();
            return;
        }

        var selector = new LuckyBagSelector(AppHandlers, model.Store, shopId, shop, selectorUtility);
        var story = Master.ShopStory.GetOrDefault(shop.StoryId);
        await WhileConnecting(async () =>
        {
            UpdateTitle(shop.StoreType);
            HideEventHeaders();
            await SetShowExclusiveTicketHeader(model.CurrentMainCategory, show: false);
            // Goes by the status passed in, not by the model's as NeedsBreachTicket does, since
            // the shop may be opened with another one.
            await SetShowBreachTicketHeader(model.NeedShowingBreachTicket(model.CurrentMainCategory, lootBoxStatus));
            await ItemAssetsDownloadRequest(ItemIdsOf(shop)).WaitAsync(Left);
            // The lists go only when the download is done, so the player isn't left before an
            // empty scene. Setting shopSelector next makes a late OnCategorySelected leave the
            // lists alone.
            RemoveThemeLists();
            shopSelector = selector;
            storyHeader.UpdateStatus(LuckyBagScheme, enable: story is not null);
            movieHeader.UpdateStatus(scheme: "", enable: false);
            if (story is not null) await AssetLoader.RawImage.LoadAsync(story.ImageUrl).FirstOrDefaultAsync(cancellationToken: Left);
            await selector.LoadAsync(LuckyBagScheme, reload, lootBoxStatus, OnSelectAction, Logger);
        });
        currentInvitationId = shop.LockedPageInfo?.InvitationId ?? "";

        var preview = selectorUtility.HasTimelineObject() && model.NeedShowPreview(shopId);
        // The story comes before the shop: the music starts by itself here, and the screen
        // displays only in the story's callback.
        if (story is not null && model.NeedShowStory(shopId, StoreType.LuckyBag, lootBoxStatus))
        {
            selector.PlayMusic();
            PlayStory(shop.StoryId, shop.CoordinateList, () => selector.DisplayLayer(preview));
        }
        else selector.DisplayLayer(preview);
    }

    /// <param name="value">The shop's id for its odds, else a bag's.</param>
    void OnLuckyBagAction(string action, string value)
    {
        if (model.Lucky.CurrentShopInfo is not { } shop) return;
        // Handled apart from the switch, where "story" then falls to the default and does nothing
        // more.
        if (action == "story") PlayStory(shop.StoryId, shop.CoordinateList);

        var flow = action switch
        {
            "ratio" => OpenLuckyBagRatio(value, bagId: "", shop.StoreType),
            "ratio_bag" => OpenLuckyBagRatio(model.Lucky.CurrentShopId, value, shop.StoreType),
            "execute" => OnPurchaseLuckyBag(shop, value),
            "isLock" => OpenLockedPopup(shop.LockedPageInfo),
            _ => Task.CompletedTask,
        };
        flow.Forget(Left);
    }

    async Task OnPurchaseLuckyBag(ShopReply shop, string productId)
    {
        // Tested from left to right, so the question opens only if no draw is running and the bag
        // exists.
        if (isDrawing || shop.FindBag(productId) is not { } bag || await OpenOnceAsync<LootboxConfirmLayer>() is not { } confirm) return;

        var anim = shop.StoreType switch
        {
            StoreType.LuckyBagQuenlow => AnimType.LuckyBagQuenlow,
            StoreType.LuckyBagChoice => AnimType.LuckyBagChoice,
            _ => AnimType.LuckyBag,
        };
        var tickets = UserModel.Wallet.BreachTicket;
        // A ticket is used only for a bag that is sold out: with bags left the flag is false even
        // if the player holds a ticket, and the question gets null in place of the ticket's id.
        model.Lucky.UseBreachTicket = bag.IsSoldOut() && tickets.HasTicket;
        BringHeaderToFront(release: true, useExtraArea: false);
        confirm.OpenWebObservable.Subscribe(page => OpenWebView(page)).AddTo(confirm);
        confirm.SetupForLuckyBag(
            shop.ShopName, bag.LuckyBagName, bag.Price, bag.BuyLimit, bag.BuyCount, model.Lucky.UseBreachTicket ? tickets.TicketId : null,
            onExecute: () => ExecutePurchaseLuckyBag(anim, bag).Forget(Left));
        await confirm.WaitClosedAsync(Left);
        // Reached however the question was closed, and takes back the buttons that were released
        // above.
        AdoptActionHeaders(NeedsBreachTicket);
    }

    /// <summary>
    /// Holding exactly the price is enough: with 300 Vozi a bag for 300 is drawn, and one for 301
    /// opens the shortage dialog.
    /// </summary>
    Task ExecutePurchaseLuckyBag(AnimType anim, ProductInfo bag) => UserModel.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi < bag.Price
        ? OpenShortageDialog(CurrencyType.Vozi)
        : DrawAndPlayAsync(() => model.Lucky.PurchaseAsync(bag), anim, needUnpauseBgm: true, () => FinishLuckyBagAnim().Forget(Left));

    async Task FinishLuckyBagAnim()
    {
        await Wait.Seconds(BagResultSeconds, Left);
        var choice = await OpenAsync<LootboxLotteryResultConfirmLayer>();
        choice.Setup(isRetry: false, model.IsTutorial, isTrial: false, price: 0, StoreType.LuckyBag, confirmed =>
        {
            // Only a refusal leads back to the shop. IsClosing stops a second tap from closing the
            // animation twice.
            if (confirmed || choice.IsClosing) return;

            choice.Close();
            CloseAnim(ReturnAsync, unloadScene: true, needUnpauseBgm: false).Forget(Left);
        });

        // Loads the shop afresh, so that the counts on show include this purchase.
        Task ReturnAsync() => OpenLuckyShop(model.Lucky.CurrentShopId, reload: true, LootBoxStatusType.Normal);
    }
}
