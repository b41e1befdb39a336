/*
 * Loads the stage and the screens, then keeps them in step with the chosen gacha. LoadAsync either
 * selects the first gacha at once or, for a theme with furniture, stops with the screens hidden
 * until DisplayLayer reveals them. Each later change of tab runs from the footer through Action
 * and UpdateSelectGachaAsync to SelectAsync, the one place that changes currentInfo after
 * construction. The screen fields are filled during LoadAsync, so members that use them directly
 * must wait for it.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Shop;

/// <summary>
/// Runs the screen of one gacha theme: tabs, sale panel, lineup and stage. It never calls the server; drawing, the odds and closing
/// are reported to <see cref="GachaFlow"/>. Once cleared it does nothing more.
/// </summary>
public sealed partial class GachaSelector : AbstractTryOnSelector, IShopSelector
{
    readonly bool isTutorial;
    readonly int themeId;
    readonly string undoStoreId;
    readonly ThemeDetailReply detail;

    LootboxFooterLayer footerLayer = null!;
    LootboxSaleInfo saleInfo = null!;
    LootboxRatioChangeTimer ratioChangeTimer = null!;
    DetailInfo currentInfo;
    LootBoxStatusType lootBoxStatus;
    Action<ShopAction> onAction = null!;
    Action? onSelectFashionTab;
    /// <summary>
    /// Two separate locks of a guide: the first blocks buttons and the choice of items, the second
    /// keeps the tabs from taking taps.
    /// </summary>
    bool isTutorialProcess, areTabsLocked;

    /// <summary>The first display has ended.</summary>
    bool loaded;

    public GachaSelector(
        IAppHandlers handlers, bool isTutorial, int themeId, ThemeDetailReply detail, DetailInfo? defaultInfo, ShopSelectorUtility utility,
        string undoStoreId) : base(handlers, utility)
    {
        this.isTutorial = isTutorial;
        this.themeId = themeId;
        this.detail = detail;
        this.undoStoreId = undoStoreId;
        // Without a default the first gacha is shown, so the reply must then hold at least one.
        currentInfo = defaultInfo ?? detail.DetailInfoList[0];
    }

    public Box? CurrentFashionTab => footerLayer.FashionTab;

    /// <summary>Its screens have slid into their places.</summary>
    public bool IsRevealed => loaded;
    public Color CurrentBackgroundColor => currentInfo.BackgroundColor.ToColor();

    protected override (EventBgmType, BgmType) Music =>
        (detail.LockedPageInfo is null ? EventBgmType.None : EventBgmType.SpecialShop, BgmType.Lootbox);

    protected override EventBgmType TryOnMusic => EventBgmType.None;
    protected override bool CanTurnAvatars => !Avatars.AnimationPlaying;
    protected override float NamePositionY => saleInfo.CautionPositionY;

    bool UsePot => detail.CoordeInfo?.PotItems.Count > 0;

    /// <summary>
    /// Avatars, furniture and screens load side by side. Opened is reported here only if a gacha is
    /// selected at once; otherwise RevealAsync reports it.
    /// </summary>
    public async Task LoadAsync(bool reload, LootBoxStatusType lootBoxStatus, Action<ShopAction> onAction)
    {
        this.onAction = onAction;
        this.lootBoxStatus = lootBoxStatus;
        // Must come before the screens open, since they read the prices from the same reply.
        if (lootBoxStatus != LootBoxStatusType.Normal) RemoveDiscounts();

        var casting = CreateAvatarsAsync(currentInfo.Type, detail.CoordeInfo?.CoordinateList ?? [], detail.PelorinPositionY);
        await UnlessCleared(Task.WhenAll(casting, FurnishAsync(), OpenScreensAsync()));

        // On a first load with furniture the player sees the room before the screens, with the
        // avatars placed as for a Pot gacha. A reload and a FashionPair skip this.
        if (!reload && UsePot && currentInfo.Type != GachaType.FashionPair)
        {
            Avatars.UpdatePosition(GachaType.Pot, force: true);
            Room.ChangeViewMode(force: true);
            HideScreens();
            return;
        }

        Avatars.UpdatePosition(currentInfo.Type, force: true);
        await SelectAsync(currentInfo, initial: true);
        Opened();
    }

    public void DisplayLayer(bool preview)
    {
        if (Cleared.IsCancellationRequested) return;

        PlayMusic();
        if (AreScreensHidden) RevealAsync(preview).Forget(Cleared);
    }

    /// <summary>
    /// True only once the display has loaded and the screens aren't folded away. Folded screens are
    /// brought back instead, and the answer is false.
    /// </summary>
    public bool OnBack()
    {
        if (!loaded) return false;
        if (!IsFolded) return true;

        ToggleShowAsync().Forget(Cleared);
        return false;
    }

    /// <summary>
    /// Also writes the lock into the reply, so that what reads it later agrees with the buttons.
    /// </summary>
    public void ResetStatus(bool isLocked)
    {
        detail.IsLocked = isLocked;
        footerLayer.Live()?.SetButtonStatus(lootBoxStatus, isLocked);
        saleInfo.Live()?.SetInvitationLabel(isLocked);
    }

    /// <summary>An item has raised the player's chances. All marks follow within a second.</summary>
    public void SetRateUp(Term? term)
    {
        foreach (var gacha in detail.DetailInfoList) gacha.IndividualRatioChangeTerm = term;
    }

    public void SetTutorialDelegate(Action onSelectFashionTab) => this.onSelectFashionTab = onSelectFashionTab;

    /// <summary>For a guide, whose lock holds until it lifts it.</summary>
    public void SetToggleInteractable(bool active)
    {
        // Remembered because SelectAsync turns the tabs on again after each change and must
        // respect the lock.
        areTabsLocked = !active;
        footerLayer.SetToggleInteractable(active);
    }

    public void SetButtonInteractable(bool active)
    {
        isTutorialProcess = !active;
        footerLayer.SetButtonInteractable(active);
        mixItemList?.SetButtonInteractable(active);
    }

    /// <summary>
    /// An id that the theme doesn't hold is ignored. Coming from a FashionPair, avatars and camera
    /// jump to their places instead of moving there from the pair's stage.
    /// </summary>
    public async Task UpdateSelectGachaAsync(int gachaId)
    {
        if (detail.FindGacha(gachaId) is { } gacha)
            await SelectAsync(gacha, initial: currentInfo.Type == GachaType.FashionPair);
    }

    protected override void UpdateSelect()
    {
        closetLayer?.UpdateSelect();
        base.UpdateSelect();
    }

    /// <summary>
    /// Handles the two actions that concern only this screen, try-on and change of gacha; the rest
    /// goes to the owner.
    /// </summary>
    void Action(ShopAction action)
    {
        if (action is ShopAction.TryOn) OnTryOn();
        else if (action is ShopAction.SelectGacha { GachaId: var gachaId })
        {
            UpdateSelectGachaAsync(gachaId).Forget(Cleared);
            utility.UpdatePlayerItemObject(null);
        }
        else onAction(action);
    }

    void Opened()
    {
        loaded = true;
        onAction(new ShopAction.Opened());
    }

    /// <summary>In the reply itself, so that the confirmation shows the same prices.</summary>
    void RemoveDiscounts()
    {
        foreach (var gacha in detail.DetailInfoList)
        {
            gacha.DiscountRate = 0;
            gacha.Price = gacha.OriginPrice;
        }
    }

    async Task FurnishAsync()
    {
        if (!UsePot) return;

        Room.SetActive();
        await Room.CreateAsync(detail.CoordeInfo!.PotItems);
    }

    /// <summary>
    /// One after the other: sale panel, footer, timer. Each Setup needs its layer to be open.
    /// </summary>
    async Task OpenScreensAsync()
    {
        await OpenSaleInfoAsync();
        await OpenFooterAsync();
        ratioChangeTimer = await ShowAsync<LootboxRatioChangeTimer>();
        ratioChangeTimer.Setup(currentInfo);
    }

    async Task OpenSaleInfoAsync()
    {
        var isTrial = lootBoxStatus == LootBoxStatusType.Trial;
        saleInfo = await ShowAsync<LootboxSaleInfo>();
        saleInfo.UpdateType(detail.CurrencyType);
        saleInfo.UpdateInfo(currentInfo, detail, isTutorial);
        // Tutorial and trial show no presents. A trial also hides the sale part of the panel.
        saleInfo.UpdatePresentInfo(detail.PresentInfoList, OpenPresent, isPresentView: !isTutorial && !isTrial);
        saleInfo.SetSaleRootActive(!isTrial);
        if (detail.ExclusiveTicketId != "") saleInfo.SetExclusiveTicket(detail.ExclusiveTicketId);
    }

    void OpenPresent(PresentInfo present) => Service.ItemDetail.OpenForPresentItem(
        present.ItemId, present.RemainCount, TimeExtention.FormatTimeUntil(present.EndAt), detail.Name, present.NeedTurnCount,
        present.Amount, present.PresentCountMax, present.PresentCount);

    async Task OpenFooterAsync()
    {
        footerLayer = await ShowAsync<LootboxFooterLayer>();
        footerLayer.Setup(detail, currentInfo, isTutorial, Action);
        footerLayer.SetButtonStatus(lootBoxStatus, detail.IsLocked);
        // The tabs take no taps until the first SelectAsync has finished, which for a furnished
        // room is only after the reveal.
        footerLayer.SetToggleInteractable(false);
        if (detail.ExclusiveTicketId is not { Length: > 0 } ticketId) return;

        var isOnSale = detail.IsOnSale();
        // Follows the count of tickets as long as the footer lives: at 0 on a running sale the
        // guide replaces the draw button, and from 1 on the draw button returns. Whether the sale
        // runs is read once, at the opening.
        UserModel.Wallet.ExclusiveTicket.GetCountProperty(ticketId)
            .Subscribe(count => footerLayer.SetExclusiveTicketGuideButton(ticketId, isOnSale && count < 1,
                lootBoxStatus == LootBoxStatusType.Closed))
            .AddTo(footerLayer);
    }

    async Task RevealAsync(bool preview)
    {
        var footerHeight = await RevealScreensAsync(preview && !isTutorial);
        await SelectAsync(currentInfo, initial: false);
        // A FashionPair has no list, and its footer then needs no raising.
        if (mixItemList is { } list) await RaiseFooterAsync(footerHeight, list.DefaultFooterHeight);
        Opened();
    }

    /// <param name="initial">Avatars and camera take their places at once.</param>
    async Task SelectAsync(DetailInfo gacha, bool initial)
    {
        var isPair = gacha.Type == GachaType.FashionPair;
        footerLayer.SetToggleInteractable(false);
        // Set before the layers open, because both ways of opening read their gacha from here. The
        // tabs are already off, so that no tap starts a second change meanwhile.
        currentInfo = gacha;
        try
        {
            await FreeAvatarsAsync();
            saleInfo.UpdateInfo(gacha, detail, isTutorial);
            await (isPair ? OpenPairAsync() : OpenDefaultAsync(initial));
        }
        finally
        {
            // Done even if opening failed, or the tabs would stay dead. The footer may have gone
            // by then, hence the check.
            footerLayer.Live()?.SetToggleInteractable(!areTabsLocked);
        }

        onAction(new ShopAction.ShowLineup(isPair));
        if (isPair && gacha.Caution != "") footerLayer.SetTryOnButtonOffset();
        if (gacha.Type == GachaType.Fashion)
        {
            // The guide hears of the tab first and the buttons are freed after it, so a button
            // lock set directly within the callback wouldn't last.
            onSelectFashionTab?.Invoke();
            SetButtonInteractable(true);
        }
        ratioChangeTimer.Setup(gacha);
    }
}
