/*
 * Builds the store's screen and routes what is tapped on it. LoadAsync comes first: it keeps the
 * status and the callback and creates the layers that the other methods use without null checks.
 * Taps on the footer and the banners pass through Action, which handles what the screen can do
 * itself and hands the rest to the callback. Prices, outfits and the lock are read from the cart's
 * detail, and mixItemList decides what going back does.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Shop;

/// <summary>
/// Runs the screen of one store: shelf, models, footer and cart. Of the server it only asks the stock; buying and closing are reported
/// to <see cref="StoreFlow"/>.
/// </summary>
/// <param name="categoryKey">The tab to begin with; may be empty.</param>
public sealed partial class LimitedStoreSelector(
    IAppHandlers handlers, ShopModel storeModel, ShopSelectorUtility stage, string storeId, string categoryKey,
    StoreDetailReply storeDetail, Sprite? currencySprite, Action<string> playSe)
    : AbstractTryOnSelector(handlers, stage), IShopSelector
{
    const int TabsHeight = 90;
    const float ShopOffsetY = -1.3f, ShelfBottom = 1.56f;

    /// <summary>
    /// Holds the detail for the whole class. The constructor's storeDetail only seeds it, so read
    /// Detail, which follows the cart after a reload.
    /// </summary>
    readonly StoreCart cart = new(storeDetail);

    /// <summary>
    /// The layers are null until LoadAsync has shown them, in spite of their types.
    /// </summary>
    GestureLayer gestureLayer = null!;
    ShopLineupCloset lineup = null!;
    LootboxCharacterLayer characterLayer = null!;
    ShopFooter footer = null!;
    Action<ShopAction> onAction = null!;
    LootBoxStatusType lootBoxStatus;
    ShopCategory currentCategory;
    int layerOffsetY;

    public StoreDetailReply Detail => cart.Detail;
    public bool IsZoridoShop => Detail.CurrencyType == CurrencyType.Zorido;

    protected override (EventBgmType Event, BgmType Plain) Music =>
        (EventBgmType.SpecialShop, IsZoridoShop ? BgmType.Zorido : BgmType.Lootbox);

    IReadOnlyList<Coordinate> Outfits => Detail.CoordeInfo?.CoordinateList ?? [];
    /// <summary>
    /// Without CoordeInfo the comparison is with null and gives false, so whoever has checked this
    /// may use CoordeInfo directly.
    /// </summary>
    bool IsPotCoord => Detail.CoordeInfo?.PotItems.Count > 0;
    bool UseFashionModel => Outfits.Count > 0;

    /// <summary>What everything costs when it is bought together.</summary>
    StorePurchasePrice TotalPrice =>
        Detail.StoreType.HasCart() ? cart.CalcPrice([.. Detail.ProductInfoList.Select(product => product.ProductId)]) : default;

    public async Task LoadAsync(bool reload, LootBoxStatusType lootBoxStatus, Action<ShopAction> onAction)
    {
        this.onAction = onAction;
        this.lootBoxStatus = lootBoxStatus;
        // The offset is 90 only in a Zorido store that has both pots and outfits, otherwise 0. It
        // is computed before the shelf, character layer and footer, which all take it.
        layerOffsetY = IsZoridoShop && IsPotCoord && UseFashionModel ? TabsHeight : 0;
        Room.SetMixBackgroundColor(Detail.BackgroundColor.ToColor());

        gestureLayer = await ShowAsync<GestureLayer>(LayerType.Back);
        // Avatars and room load side by side, but both must be done before the avatars are placed
        // and filmed.
        await UnlessCleared(Task.WhenAll(CreateAvatarsAsync(GachaType.Fashion, Outfits), FurnishAsync()));
        Avatars.UpdatePositionForStore(ShopOffsetY, offsetScale: 0, time: 0, ShelfBottom);
        lineup = await ShowAsync<ShopLineupCloset>();
        SetUpShelf();
        await OpenCharacterLayerAsync();
        footer = await ShowAsync<ShopFooter>();
        // Computed once, so that footer and shelf begin on the same tab. A key is followed in a
        // Zorido store, elsewhere only if it names the pot tab; otherwise a store with pots and no
        // outfits begins on Pot, any other on Fashion.
        var first = FirstCategory();
        footer.Setup(
            Detail.StoreType, first, enableSpecialTab: ProductsOf(ShopCategory.Special).Any(), layerOffsetY,
            isLimitShop: Detail.LockedPageInfo is not null, TotalPrice, Action);
        FillShelf(first);
        ShowCart();
        ShowLock();
        // The shelf was just filled from the detail, so the first poll waits for its interval.
        UpdateStock(requestInterval: true);
        AnnounceUnlocked();
    }

    public void DisplayLayer(bool preview)
    {
        if (Cleared.IsCancellationRequested) return;

        PlayMusic();
        // No case in Action matches this, so it goes on to the callback.
        Action(new ShopAction.Opened());
    }

    /// <summary>
    /// True lets the caller close the store. On the shelf that holds unless a change of mode is
    /// running; while trying, the answer is false, and the call unfolds the folded screen or, if it
    /// isn't folded, leaves the mode.
    /// </summary>
    public bool OnBack()
    {
        if (mixItemList is null) return !IsChangingMode;

        (IsFolded ? ToggleShowAsync() : TransitionShopModeAsync()).Forget(Cleared);
        return false;
    }

    public void ResetStatus(bool isLocked)
    {
        // A product that is on show would keep the buttons of the old lock.
        if (isLocked != Detail.IsLocked) Service.ItemDetail.CloseShopDetail(force: false);
        // Written into the cart's detail before ShowLock, which reads it from there.
        Detail.IsLocked = isLocked;
        if (!isLocked) footer.SetTotalDiscountLabel(Detail.StoreType, TotalPrice);
        ShowLock();
        SetUpShelf();
    }

    protected override void OnClear()
    {
        base.OnClear();
        touching?.Dispose();
        Service.ItemDetail.CloseShopDetail(force: true);
    }

    void Action(ShopAction action)
    {
        if (Cleared.IsCancellationRequested) return;

        switch (action)
        {
            case ShopAction.SelectCategory select: FillShelf(select.Category); break;
            case ShopAction.TryOn: OnTryOn(); break;
            case ShopAction.Reload: ReloadStock(); break;
            case ShopAction.FillCart: AllInCart(); break;
            case ShopAction.Confirm: OpenConfirmPurchase(); break;
            // The guard itself performs the step back. If OnBack returns false the action ends
            // here; if true, it falls to the default and the callback gets the Close.
            case ShopAction.Close when !OnBack(): break;
            default: onAction(action); break;
        }
    }

    /// <summary>Only the Zorido store has all three tabs.</summary>
    ShopCategory FirstCategory() =>
        StoreExtensions.CategoryOf(categoryKey) is { } asked && (IsZoridoShop || asked == ShopCategory.Pot) ? asked
        : IsPotCoord && !UseFashionModel ? ShopCategory.Pot
        : ShopCategory.Fashion;

    /// <summary>The store's picture, if it has one, stands in for its room.</summary>
    async Task FurnishAsync()
    {
        if (!IsPotCoord) return;

        Room.SetActive();
        await UnlessCleared(Room.CreateAsync(Detail.CoordeInfo.PotItems));
        // The room is built even when a picture hides it, because EnterRoom switches it on for
        // trying.
        if (Detail.BackgroundImageUrl != "") Room.SetDeactive();
    }

    /// <summary>
    /// Sets the shelf's background and tap handlers; the products come from FillShelf. ResetStatus
    /// runs it again when the lock is set anew.
    /// </summary>
    void SetUpShelf()
    {
        var color = Detail.BackgroundColor.ToColor().Fade(0.5f);
        if (IsZoridoShop) lineup.SetupZorido(Detail.BackgroundImageUrl, color, layerOffsetY, OnSelectLineupItem);
        else
        {
            lineup.SetupVozi(
                Detail.BackgroundImageUrl, color, layerOffsetY, Detail.PromotionInfoList, OnSelectLineupItem,
                onTapBanner: themeId => Action(new ShopAction.OpenGacha(themeId)), playSe);
        }
    }

    async Task OpenCharacterLayerAsync()
    {
        characterLayer = await ShowAsync<LootboxCharacterLayer>(LayerType.Back, SubLayerType.ShopCharacter);
        characterLayer.Setup(Avatars.GetScreenPosition, Detail.FrontImageUrl);
        // Only a tap on the current avatar turns it. With index 0 current, a tap on 1 has no
        // effect here. The subscription ends with the layer.
        characterLayer.OnSelectIndex.Where(choice => choice.Index == avorinSwapModel.GetCurrentAvorinIndex())
            .Subscribe(choice => Avatars.Turn(choice.Index)).AddTo(characterLayer);
        // Needs the layer's render texture, so it can't run before the layer is shown.
        FilmAvatars();
        characterLayer.SetLayerOffset(layerOffsetY);
        characterLayer.SetBackgroundColor(Detail.BackgroundColor.ToColor());
        characterLayer.UpdateRect();
    }

    /// <summary>The avatars become a picture, which stands in front of the shelf.</summary>
    void FilmAvatars()
    {
        Avatars.SetupRenderTextureMode(
            Room.TargetCamera, characterLayer.RenderTexture, characterLayer.CameraZoom, characterLayer.UpdateRect);
        Room.ActiveRenderTextureMode(true);
        Room.SetFashionDistantView(true);
    }

    void ShowLock()
    {
        // The status stays as LoadAsync got it, while the lock may change through ResetStatus, so
        // the footer is given both.
        footer.SetBuyButtonActive(isActive: lootBoxStatus == LootBoxStatusType.Normal, Detail.IsLocked);
        footer.SetLimitShopPage(Detail.IsLocked, Detail.LockedPageInfo);
    }
}
