namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Shop;

/// <summary>The panel that lists what a gacha, a bag or a store offers, with the stage's buttons on its upper edge.</summary>
[Screen(SubLayerType.LootboxMixItemList, LayerType.Back, LayerStyle.Page)]
public sealed class LootboxMixItemList : AbstractSubLayer
{
    /// <summary>The footer's tabs cover so much of the list.</summary>
    const int TabsHeight = 90;
    const double TurnTime = 0.2;

    [FromTemplate] LootboxMixListLayout layout = null!;
    [FromTemplate] Node tryingTab = null!, footerBackground = null!;
    [FromTemplate] Q7Button tryOnButton = null!, zoomButton = null!, hideButton = null!;
    [FromTemplate] ShopAvorinSwapButton swapButton = null!;
    [FromTemplate] Node hideButtonArrow = null!, zoomIn = null!, zoomOut = null!;

    readonly Property<float> height = new(0);
    Vector2 defaultPosition, defaultSize;
    bool useTryingTab, useTryOn, useZoom, useSwap;
    Tween? turn;
    Action<int, string>? onSelect;
    Func<int, string, bool>? isEquipped;
    Action? onTryOn, onZoom, onShow;
    Action<bool, Action>? onSwapPelorin;

    public override bool IgnoreBack => true;

    /// <summary>Where the panel's upper edge is, from the bottom of the screen.</summary>
    public ReadOnlyReactiveProperty<float> RectHeightProperty => height;

    /// <summary>The avatars stand close, before a plain backdrop; or do so again once the list is unfolded.</summary>
    public bool IsCloseUp { get; private set; }

    /// <summary>The player looks at the room alone.</summary>
    public bool IsFolded { get; private set; }

    public float DefaultFooterHeight => defaultPosition.Y + defaultSize.Y;

    /// <summary>Comes before a set-up.</summary>
    /// <param name="onSelect">Takes the avatar and the item, as <paramref name="isEquipped"/> does.</param>
    /// <param name="onSwapPelorin">Takes whether the next avatar is to run in, and what to call when it has.</param>
    public void SetDelegate(
        Action<int, string> onSelect, Func<int, string, bool> isEquipped, Action? onTryOn, Action? onZoom, Action? onShow,
        Action<bool, Action>? onSwapPelorin)
    {
        this.onSelect = onSelect;
        this.isEquipped = isEquipped;
        this.onTryOn = onTryOn;
        this.onZoom = onZoom;
        this.onShow = onShow;
        this.onSwapPelorin = onSwapPelorin;
    }

    /// <summary>Lists fashion and room items, each under its title.</summary>
    public void Setup(
        string cautionText, int avorinCount, bool useZoom, bool useTryOn, bool showableSwapButton, IReadOnlyList<DisplayItems> items,
        Func<int, Texture?> getSwapButtonThumbnail, Func<int> getNextIconIndex)
    {
        Offer(useZoom, useTryOn, swap: showableSwapButton && avorinCount > 1, hide: true);
        swapButton.Setup(0, avorinCount, showableSwapButton, needPlayAnimation: false, getSwapButtonThumbnail, getNextIconIndex, OnSwap);
        layout.Setup(cautionText, bottomPaddingOffset: 0, onSelect, isEquipped);
        layout.SetFashion(displayTitle: true, items);
        layout.SetPot(displayTitle: true, items);
        UpdateZoomSelect(fashion: false);
        UpdateCollectStatus();
    }

    public void SetupFashion(
        string cautionText, int avorinCount, int currentSelectedAvorinIndex, bool usePot, bool useTryOn, bool showableSwapButton,
        IReadOnlyList<DisplayItems> items, Func<int, Texture?> getSwapButtonThumbnail, Func<int> getNextIconIndex)
    {
        Offer(zoom: false, useTryOn, swap: showableSwapButton && avorinCount > 1, hide: usePot);
        swapButton.Setup(
            currentSelectedAvorinIndex, avorinCount, showableSwapButton, needPlayAnimation: true, getSwapButtonThumbnail, getNextIconIndex,
            OnSwap);
        layout.Setup(cautionText, TabsHeight, onSelect, isEquipped);
        layout.SetFashion(displayTitle: false, items);
        UpdateCollectStatus();
    }

    public void SetupPot(string cautionText, IReadOnlyList<DisplayItems> items, bool isTutorialProcess)
    {
        Offer(zoom: false, tryOn: true, swap: false, hide: true);
        swapButton.SetupNotShow();
        SetButtonInteractable(!isTutorialProcess);
        layout.Setup(cautionText, TabsHeight, onSelect, isEquipped);
        layout.SetPot(displayTitle: false, items);
        UpdateCollectStatus();
    }

    /// <summary>Folds the panel away, but for the button that brings it back.</summary>
    public void SetLayerShow(bool show, bool immediately)
    {
        IsFolded = !show;
        Tween.Kill(Box, complete: true);
        tryingTab.Active = show && useTryingTab;
        footerBackground.Active = show;
        layout.SetActiveCollectRoot(show);
        zoomButton.Node.Active = show && useZoom;
        tryOnButton.Node.Active = show && useTryOn;
        swapButton.Node.Active = show && useSwap;
        UnlockSwapButton();
        hideButtonArrow.Angles = new(0, 0, show ? 0 : 180);

        var position = show ? defaultPosition : defaultPosition with { Y = 0 };
        var size = show ? defaultSize : defaultSize with { Y = 0 };
        if (immediately)
        {
            Box.Shift = position;
            Box.Grow = size;
            return;
        }

        var time = (show ? InTransitionDuration : OutTransitionDuration) / 2;
        _ = Box.TweenShift(position, time).Ease(Ease.InSine);
        _ = Box.TweenGrow(size, time).Delay(time).Ease(Ease.InSine);
    }

    /// <summary>Turns the zoom button over, to the face that leads out of the given view.</summary>
    public void UpdateZoomSelect(bool fashion)
    {
        IsCloseUp = fashion;
        if (!zoomButton.Node.Active) return;

        turn?.Kill(complete: true);
        if (zoomOut.Active == fashion) return;

        swapButton.SetNeedPlayAnimation(fashion);
        turn = Tween.Value(this, 0f, MathF.PI, TurnTime, angle =>
        {
            zoomOut.Active = angle > MathF.PI / 2 == fashion;
            zoomIn.Active = !zoomOut.Active;
            zoomIn.Scale = zoomOut.Scale = new(MathF.Abs(MathF.Cos(angle)), 1, 1);
        }).OnDone(UnlockSwapButton);
    }

    public void UpdateSelect() => layout.UpdateSelect();
    public void UpdateCollectStatus() => layout.UpdateCollectStatus();
    public void SetActiveTryingTab(bool active) => tryingTab.Active = useTryingTab = active;
    public void SetActiveZoomButton(bool active) => zoomButton.Node.Active = active;

    /// <summary>For a swap whose move was cut short.</summary>
    public void UnlockSwapButton() => swapButton.ForceInteractable();

    /// <summary>They keep their looks.</summary>
    public void SetButtonInteractable(bool active)
    {
        foreach (var button in new[] { tryOnButton, hideButton }) button.Node.Get<Group>()!.TakesHits = active;
    }

    protected override Task OnOpen()
    {
        defaultPosition = Box.Shift;
        defaultSize = Box.Grow;
        Observable.EveryValueChanged(Box, box => box.Shift.Y + box.Grow.Y).Subscribe(top => height.Value = top).AddTo(this);
        tryOnButton.Clicked.Subscribe(_ => onTryOn?.Invoke()).AddTo(this);
        hideButton.Clicked.Subscribe(_ => onShow?.Invoke()).AddTo(this);
        zoomButton.Clicked.Subscribe(_ => onZoom?.Invoke()).AddTo(this);
        return base.OnOpen();
    }

    void Offer(bool zoom, bool tryOn, bool swap, bool hide)
    {
        zoomButton.Node.Active = useZoom = zoom;
        tryOnButton.Node.Active = useTryOn = tryOn;
        swapButton.Node.Active = useSwap = swap;
        hideButton.Node.Active = hide;
    }

    void OnSwap(int selectedAvorinIndex, bool needPlayAnimation, Action onCompleteAnimation)
    {
        layout.OnSwap(selectedAvorinIndex);
        onSwapPelorin?.Invoke(needPlayAnimation, onCompleteAnimation);
    }
}
