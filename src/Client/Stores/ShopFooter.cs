/*
 * Holds the state of the footer in a few flags and works out from them which buttons are seen. The
 * public setters change a flag and then call ShowButtons, which computes the whole set anew, so no
 * setter has to know about another's effect. Taps travel the other way: OnOpen ties each button
 * and tab to a ShopAction, which goes to the callback given to Setup. The cart's display stands
 * apart, with a counter that settles the order between immediate and delayed updates.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Shop;

/// <summary>The buttons at the bottom of a store, the lottery or the camp. It decides nothing, and reports each tap as an action.</summary>
[Screen(SubLayerType.ShopFooter, LayerType.Middle)]
public sealed class ShopFooter : AbstractSubLayer
{
    const double CountDelay = 0.25, PulseTime = 0.1, TabMoveTime = 0.2;
    const float PulseScale = 1.3f, MarkerInset = 10;

    [FromTemplate] Q7Button closeButton = null!, executeButton = null!, allInButton = null!, reloadButton = null!, tryingButton = null!;
    [FromTemplate] Q7Button lotteryButton = null!, campButton = null!, gotoExchangeButton = null!, lockedButton = null!;
    [FromTemplate] Node lotteryCaution = null!, campCaution = null!;
    [FromTemplate] Label inCartLabel = null!, discountRateLabel = null!, totalDiscountLabel = null!;
    [FromTemplate] Node discountRoot = null!, totalDiscountRoot = null!, zoridoRoot = null!;
    [FromTemplate] Box subMenu = null!, tabRoot = null!, selectTab = null!;

    /// <summary>In the order of <see cref="ShopCategory"/>.</summary>
    [FromTemplate] Q7Toggle[] tabs = [];

    [FromTemplate] InvitationMark limitLabel = null!;
    [FromTemplate] Q7Image lockedFront = null!, lockedBack = null!;

    Action<ShopAction>? onAction;
    StoreType currentStore;
    bool isTrying, isLocked, forceInactive, isLimitShop, hasTotalDiscount;

    /// <summary>Counts the cart's displays, so that a delayed one never follows a later one.</summary>
    int displays;

    public override bool IgnoreBack => true;

    /// <param name="first">The tab to begin with.</param>
    /// <param name="buttonOffset">Raises the small buttons.</param>
    /// <param name="price">Of everything bought together.</param>
    public void Setup(
        StoreType storeType, ShopCategory first, bool enableSpecialTab, float buttonOffset, bool isLimitShop, StorePurchasePrice price,
        Action<ShopAction> onAction)
    {
        currentStore = storeType;
        this.onAction = onAction;
        this.isLimitShop = isLimitShop;
        // The store and the shop's kind are stored above first, because SetTotalDiscountLabel ends
        // in ShowButtons, which reads both.
        UpdateDisplay(inCartCount: 0, discountRate: 0);
        SetTotalDiscountLabel(storeType, price);

        tabs[(int)ShopCategory.Special].Node.Active = enableSpecialTab;
        // Turned on silently, so that opening the store doesn't report a choice of category. The
        // marker therefore has to be moved by hand below, with no slide.
        tabs[(int)first].SetIsOnWithoutNotify(true);
        SelectTab(first, time: 0);
        // Added to the shift already there; a negative offset counts as zero.
        subMenu.Shift += new Vector2(0, Math.Max(0, buttonOffset));
    }

    public void SetNewBadge(bool fashion, bool pot, bool special)
    {
        // Pairs flags and tabs by position, so the three flags must stay in the order of the tabs.
        foreach (var (tab, isNew) in tabs.Zip([fashion, pot, special])) tab.Node.Find("badge")!.Active = isNew;
    }

    public void UpdateDisplay(int inCartCount, int discountRate)
    {
        // Makes any delayed update that is still waiting out of date.
        displays++;
        executeButton.Interactable = inCartCount > 0;
        inCartLabel.Text = $"{inCartCount}";
        discountRoot.Active = discountRate > 0;
        // The label's text serves as memory of the last rate, so the discount pulses only when the
        // rate differs, not whenever the count changes.
        if (discountRateLabel.Text == $"{discountRate}") return;

        discountRateLabel.Text = $"{discountRate}";
        discountRoot.Pulse(PulseScale, PulseTime);
    }

    /// <summary>Lets the toast come first.</summary>
    public void DelayUpdateDisplay(int inCartCount, int discountRate)
    {
        // The call takes its own number. If it takes 5 and another update raises the counter to 6
        // during the wait, 5 no longer matches and the old values are dropped.
        ShowAsync(++displays).Forget(Gone);

        async Task ShowAsync(int number)
        {
            await Wait.Seconds(CountDelay, Gone);
            if (number == displays) UpdateDisplay(inCartCount, discountRate);
        }
    }

    public void TryingMode(bool enable)
    {
        isTrying = enable;
        ShowButtons();
    }

    public void SetTotalDiscountLabel(StoreType storeType, StorePurchasePrice price)
    {
        // Needs a store with a cart, a saving of at least 1 and a rate above zero. The text is
        // written in any case, since only this flag decides whether it is seen.
        hasTotalDiscount = storeType.HasCart() && price is { Saving: >= 1, DiscountRate: > 0 };
        totalDiscountLabel.Text = $"同時購入でお得！\nMAX{price.DiscountRate}%(-{price.Saving}zu)";
        ShowButtons();
    }

    /// <param name="isActive">False for what has ended.</param>
    /// <param name="isLocked">The player lacks the invitation.</param>
    public void SetBuyButtonActive(bool isActive, bool isLocked)
    {
        forceInactive = !isActive;
        this.isLocked = isLocked;
        ShowButtons();
    }

    /// <summary>
    /// The lock passed here affects the mark, the fill button and the total discount. The field of
    /// the same name, which swaps the buy button for the locked one, is set by SetBuyButtonActive.
    /// </summary>
    public void SetLimitShopPage(bool isLocked, LockedPageInfo? info)
    {
        // A null info means that the page isn't a limited one, which hides the invitation mark and
        // leaves the rest as it was.
        isLimitShop = info is not null;
        if (info is not null)
        {
            limitLabel.Show(info.InvitationId, isLocked);
            lockedFront.ShowTicket(info.InvitationId);
            lockedBack.ShowTicket(info.InvitationId);
            allInButton.Interactable = !isLocked;
            // Can only clear the flag. After a locked page, SetTotalDiscountLabel has to be called
            // to bring the discount back.
            hasTotalDiscount &= !isLocked;
        }
        ShowButtons();
    }

    public void ReloadButtonInterval(int milliSec)
    {
        RestAsync().Forget(Gone);

        async Task RestAsync()
        {
            reloadButton.Interactable = false;
            // Divides by a double to keep fractions: 500 gives half a second, where whole numbers
            // would give 0.
            await Wait.Seconds(milliSec / 1000.0, Gone);
            reloadButton.Interactable = true;
        }
    }

    public void SelectTab(ShopCategory category, double time)
    {
        // The marker copies the tab's width and place, so the layout must be current; Setup may
        // just have hidden or shown the special tab.
        Layout.Now(tabRoot);
        var tab = tabs[(int)category].Box;
        selectTab.Grow = selectTab.Grow with { X = tab.Rect.Width - MarkerInset };
        selectTab.SlideTo(tab, time);
    }

    public void ShowFooter(bool show) => Show(show, show ? LayerTransitionType.BOTTOM_IN : LayerTransitionType.BOTTOM_OUT);

    protected override Task OnOpen()
    {
        (Q7Button Button, ShopAction Action)[] actions =
        [
            (executeButton, new ShopAction.Confirm()), (lotteryButton, new ShopAction.Confirm()), (campButton, new ShopAction.Confirm()),
            (closeButton, new ShopAction.Close()), (reloadButton, new ShopAction.Reload()), (tryingButton, new ShopAction.TryOn()),
            (allInButton, new ShopAction.FillCart()), (gotoExchangeButton, new ShopAction.ExchangeFruit()),
            (lockedButton, new ShopAction.ExplainLock()),
        ];
        // The callback is looked up at each tap, so it may be set or replaced after the
        // subscription; until then a tap does nothing.
        foreach (var (button, action) in actions) button.Clicked.Subscribe(_ => onAction?.Invoke(action)).AddTo(this);
        foreach (var category in Enum.GetValues<ShopCategory>())
        {
            // Only the tab that turns on counts. Without the filter, a tab turning off would
            // report its category too.
            tabs[(int)category].Changed.Where(on => on).Subscribe(_ =>
            {
                onAction?.Invoke(new ShopAction.SelectCategory(category));
                SelectTab(category, TabMoveTime);
            }).AddTo(this);
        }
        return base.OnOpen();
    }

    void ShowButtons()
    {
        // Buying is possible neither while trying on nor after the end. Trying on also hides the
        // buttons that don't depend on this, such as the one that starts it, which otherwise stays
        // even when the sale has ended.
        var sells = !isTrying && !forceInactive;
        var isEvent = currentStore is StoreType.EventTicketLottery or StoreType.CampEvent;
        var isZorido = currentStore == StoreType.ZoridoStore;
        // The buy button and the cart's count appear together, and give way to the locked button
        // when the page is locked.
        executeButton.Node.Active = inCartLabel.Node.Parent!.Active = sells && currentStore.HasCart() && !isLocked;
        allInButton.Node.Active = sells && currentStore.HasCart();
        totalDiscountRoot.Active = sells && hasTotalDiscount;
        lockedButton.Node.Active = sells && isLocked;
        reloadButton.Node.Active = sells && !isEvent && !isZorido;
        tryingButton.Node.Active = !isTrying && !isEvent;
        zoridoRoot.Active = !isTrying && isZorido;
        limitLabel.Node.Active = !isTrying && !isZorido && isLimitShop;
        // The cautions depend on the store alone, so they stay when trying on or after the end,
        // while the buttons beside them go.
        lotteryCaution.Active = currentStore == StoreType.EventTicketLottery;
        lotteryButton.Node.Active = sells && lotteryCaution.Active;
        campCaution.Active = currentStore == StoreType.CampEvent;
        campButton.Node.Active = gotoExchangeButton.Node.Active = sells && campCaution.Active;
    }
}
