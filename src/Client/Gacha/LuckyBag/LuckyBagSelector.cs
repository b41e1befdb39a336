/*
 * Switches one shop's screen between two modes: picking a bag, with itemList set, and trying on,
 * with mixItemList set; during a change both can be null. LoadAsync builds the stage and enters
 * the first mode, and DisplayLayer then reveals it. Taps arrive in Action, which handles
 * selection, trying on and reloading here and passes the rest to the owner's callback.
 * currentProduct is the selected bag, and it outlives a visit to trying mode. ShowSelection and
 * ShowStock redraw from it after each change.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Shop;

/// <summary>
/// Runs the screen of one bag shop, where the player either picks a bag or tries on what the bags hold. Buying, the odds and closing
/// are reported to <see cref="LuckyBagFlow"/>.
/// </summary>
public sealed partial class LuckyBagSelector(
    IAppHandlers handlers, LimitedStoreModel storeModel, string shopId, ShopReply shopInfo, ShopSelectorUtility shopUtility)
    : AbstractTryOnSelector(handlers, shopUtility), IShopSelector
{
    /// <summary>
    /// The zoom size depends on how many outfits the shop shows.
    /// </summary>
    const float ZoomTime = 0.5f, ZoomSizeForOne = 4, ZoomSizeForSeveral = 6.3f;

    static readonly Vector3 ZoomPoint = new(0, -0.5f, -5);

    LootboxFooterLayer footer = null!;
    LuckyBagHeaderLayer header = null!;
    LuckyBagItemList? itemList;
    ProductInfo? currentProduct;
    LootBoxStatusType lootBoxStatus;
    Action<ShopAction> onAction = null!;
    bool isLocked;

    /// <summary>The first display has ended.</summary>
    bool loaded;

    protected override (EventBgmType, BgmType) Music => (EventBgmType.SpecialShop, BgmType.Lootbox);

    IUserBreachTicketModel BreachTicket => UserModel.Wallet.BreachTicket;
    /// <summary>
    /// A ticket that could still be bought counts too, so the offer can appear before the player
    /// has one.
    /// </summary>
    bool CanBreach => storeModel.CanUseBreachTicket && (BreachTicket.HasTicket || BreachTicket.CanBuyTicket);

    public async Task LoadAsync(bool reload, LootBoxStatusType lootBoxStatus, Action<ShopAction> onAction)
    {
        this.onAction = onAction;
        this.lootBoxStatus = lootBoxStatus;
        isLocked = shopInfo.IsLocked;
        footer = await ShowAsync<LootboxFooterLayer>();
        footer.SetupForLuckyBag(shopInfo.StoreType, isLocked, shopInfo.LockedPageInfo?.InvitationId ?? "", Action);
        // Gaining or using a ticket changes the purchase button. ShowStock writes to the footer,
        // so this follows its opening and ends with it.
        BreachTicket.GetCountProperty().Subscribe(_ => ShowStock()).AddTo(footer);

        await UnlessCleared(Task.WhenAll(
            CreateAvatarsAsync(GachaType.Pot, shopInfo.CoordinateList, shopInfo.PelorinPositionY), FurnishAsync()));
        var gestures = await ShowAsync<GestureLayer>(LayerType.Back);
        Listen(gestures).AddTo(gestures);
        await TransitionSelectProductModeAsync(initial: true);
        // After a reload the screens stay visible and going back works at once; otherwise both
        // wait for DisplayLayer.
        loaded = reload;
        if (!reload) HideScreens();
    }

    public void DisplayLayer(bool preview)
    {
        if (Cleared.IsCancellationRequested) return;

        PlayMusic();
        DisplayAsync().Forget(Cleared);

        async Task DisplayAsync()
        {
            if (AreScreensHidden)
            {
                // Taken before the waits, so that the footer's height follows this same list.
                var list = itemList!;
                await RaiseFooterAsync(await RevealScreensAsync(preview), list.WorldHeightProperty.CurrentValue);
                Room.SetFooterHeight(list.WorldHeightProperty);
            }
            loaded = true;
            onAction(new ShopAction.Opened());
        }
    }

    /// <summary>
    /// True only while bags are listed and no change is under way. From a folded trying screen, the
    /// first call unfolds it, the second returns to the bags, and a third, once they are shown,
    /// gives true.
    /// </summary>
    public bool OnBack()
    {
        if (!loaded || IsChangingMode) return false;
        if (mixItemList is null) return true;

        (IsFolded ? ToggleShowAsync() : ChangeModeAsync(() => TransitionSelectProductModeAsync(initial: false))).Forget(Cleared);
        return false;
    }

    public void ResetStatus(bool isLocked)
    {
        // Kept even when no list is open: OpenItemListAsync applies it when the player returns
        // from trying on.
        this.isLocked = isLocked;
        if (itemList.Live() is not { } list) return;

        footer.SetButtonStatus(lootBoxStatus, isLocked);
        list.SetLimitLabel(isLocked, shopInfo.LockedPageInfo);
    }

    void Action(ShopAction action)
    {
        switch (action)
        {
            case ShopAction.SelectBag select: UpdateSelectProduct(select.BagId); break;
            case ShopAction.TryOn: OnTryOn(); break;
            case ShopAction.Reload: ReloadStock(); break;
            // Closing leaves trying mode first. With the bags listed, this case doesn't match and
            // the action goes on to the owner.
            case ShopAction.Close when mixItemList is not null: OnBack(); break;
            case ShopAction.ShowOdds: onAction(new ShopAction.ShowBagOdds("")); break;
            // Has to stand before the next case, which reads the product's id.
            case ShopAction.Draw when currentProduct is null: break;
            case ShopAction.Draw: onAction(new ShopAction.BuyBag(currentProduct.LuckyBagId)); break;
            default: onAction(action); break;
        }
    }

    async Task FurnishAsync()
    {
        Room.SetActive();
        // The last theme's colour would show behind what is tried on.
        Room.SetMixBackgroundColor(Color.White);
        Room.ChangeViewMode(force: true);
        await UnlessCleared(Room.CreateAsync(shopInfo.PotItems));
        Room.ChangeViewMode(force: true);
    }

    /// <param name="initial">Otherwise all that was tried on is taken back.</param>
    async Task TransitionSelectProductModeAsync(bool initial)
    {
        // An item that is still coming would take its place after the stage has been restored.
        await Wait.Until(() => !IsStageBusy, Cleared);
        mixItemList.Live()?.Close();
        // Ends trying mode, so that OnBack and the name's position no longer count on that list.
        mixItemList = null;
        await OpenItemListAsync();
        header = await ShowAsync<LuckyBagHeaderLayer>();
        onAction(new ShopAction.ShowHeaders(true));
        onAction(new ShopAction.RaiseHeaders(WithButtons: true));
        // Needs both the list and the header open; it restores the bag chosen before trying on.
        ShowSelection();

        await UnlessCleared(utility.StopTimelineAsync());
        ShowBackdrop(false);
        // At first LoadAsync has just dressed the avatars and furnished the room, so there is
        // nothing to restore.
        if (!initial) await UpdateTaskAsync(RestoreStageAsync);
        Avatars.UpdateLuckyBagPotPosition();
        // At first the stock came with the shop and is fresh. After trying on, polling had been
        // stopped, so a request goes out at once.
        UpdateStock(requestInterval: initial);
        if (!initial) PlayMusic();
    }

    async Task OpenItemListAsync()
    {
        var list = itemList = await ShowAsync<LuckyBagItemList>();
        // A closed shop offers no tickets. Reloading is stricter and needs the normal status.
        var breachTicketId = CanBreach && lootBoxStatus != LootBoxStatusType.Closed ? BreachTicket.TicketId : null;
        list.Setup(shopInfo.ProductInfoList, breachTicketId, Action, isOpen: lootBoxStatus == LootBoxStatusType.Normal, shopInfo.StoreType);
        // Counts items owned at least once, not copies: stocks of 0, 1 and 4 give 2 of 3.
        list.UpdateCollectStatus(shopInfo.ItemList.Count, shopInfo.ItemList.Count(item => UserModel.OwnItem.HavingCount(item.ItemId) > 0));
        // Comes after itemList is set, because without a list it would only store the lock.
        ResetStatus(isLocked);
        Room.SetFooterHeight(list.WorldHeightProperty);
    }

    async Task RestoreStageAsync()
    {
        // The avatars get copies, which keeps the shop's own outfits for the next restore. An
        // outfit's position is its avatar's index.
        var dressing = shopInfo.CoordinateList.Select((outfit, index) => Avatars.UpdateCoordinate(index, outfit.Clone()));
        await UnlessCleared(Task.WhenAll([.. dressing, Room.CreateAsync(shopInfo.PotItems)]));
        avorinSwapModel.ResetThumbnail().Forget(Cleared);
    }

    /// <summary>The bag that is selected already is put back.</summary>
    void UpdateSelectProduct(string id)
    {
        if (itemList is null || shopInfo.FindBag(id) is not { } bag) return;

        // Tapping A selects it, tapping A again clears the selection, and tapping B while A is
        // selected goes straight to B.
        currentProduct = currentProduct?.LuckyBagId == id ? null : bag;
        utility.UpdatePlayerItemObject(null);
        ShowSelection();
    }

    void ShowSelection()
    {
        var bag = currentProduct;
        itemList?.UpdateSelect(bag?.LuckyBagId ?? "");
        header.Live()?.SetBannerUrl(bag?.BannerUrl ?? "");
        ShowStock();

        // No bag, or one that asks for no zoom, returns the camera to its usual view.
        if (bag is not { IsZoom: true })
        {
            Room.ChangeViewMode(force: false);
            return;
        }

        Room.FocusCenter(ZoomTime, ZoomPoint, shopInfo.CoordinateList.Count == 1 ? ZoomSizeForOne : ZoomSizeForSeveral);
        utility.StopTimelineAsync().Forget(Cleared);
    }

    /// <summary>Of the selected bag.</summary>
    void ShowStock()
    {
        header.Live()?.SetStockStatus(currentProduct?.BuyLimit ?? 0, lowStock: currentProduct?.IsLowOnStock() == true);
        // Comparing with false makes a missing selection count as not open, which disables the
        // button below.
        var isOpenToPlayer = currentProduct?.IsAtLimit() == false;
        var isSoldOut = currentProduct?.IsSoldOut() == true;
        // A sold-out bag within its limit can be bought with a ticket, but the button works only
        // if the player holds one. At the limit it stays off, whatever the stock or tickets.
        if (isOpenToPlayer && isSoldOut && CanBreach)
            footer.SetLotteryButtonInteractableAndLabel(BreachTicket.HasTicket, "zuとおとりおき券", "を使用して購入する");
        else footer.SetLotteryButtonInteractableAndLabel(isOpenToPlayer && !isSoldOut, shopInfo.StoreType, "を購入する");
    }
}
