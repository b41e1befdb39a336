namespace Varnel.Ostrel.Fleamarket;

/// <summary>The row of interiors, below the store that shows the selected one.</summary>
[Screen(SubLayerType.FleaMarketInteriorSelectLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class FleaMarketInteriorSelectLayer : AbstractSubLayer
{
    const double SlideTime = 0.2;

    [FromTemplate] FleaMarketInteriorSelectLayout layout = null!;
    [FromTemplate] Q7Button confirmBtn = null!, backBtn = null!, hideBtn = null!;
    [FromTemplate] Node hideBtnArrow = null!;

    /// <summary>The buttons ride on the panel's top edge, and rise when it slides away, so that they stay in view.</summary>
    [FromTemplate] Box panel = null!, sideMenuRoot = null!;

    readonly Signal<bool> answered = new();
    Vector2 sideMenuDefaultPos;
    bool isHiding;

    public Observable<int> Selected => layout.Selected;

    public void Setup(int count, int selectedIndex, Func<int, string> getThumbnail) => layout.Setup(count, selectedIndex, getThumbnail);

    /// <summary>False when the player goes back.</summary>
    public async Task<bool> ConfirmAsync()
    {
        var isConfirmed = await answered.FirstAsync(Gone);
        Close();
        return isConfirmed;
    }

    protected override void OnCreate()
    {
        sideMenuDefaultPos = sideMenuRoot.Shift;
        confirmBtn.Clicked.Subscribe(_ => answered.Raise(true)).AddTo(this);
        backBtn.Clicked.Subscribe(_ => answered.Raise(false)).AddTo(this);
        hideBtn.Clicked.Subscribe(_ => ShowLayerToggle()).AddTo(this);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) answered.Raise(false);
    }

    void ShowLayerToggle()
    {
        isHiding = !isHiding;
        hideBtnArrow.Angles = new(0, 0, isHiding ? 180 : 0);
        var strip = sideMenuRoot.Rect.Height;
        sideMenuRoot.Shift = sideMenuDefaultPos + new Vector2(0, isHiding ? SafeAreaSize.Bottom + 2 * strip : 0);
        Tween.Kill(panel);
        panel.TweenShiftY(isHiding ? -panel.Rect.Height - strip : 0, SlideTime);
    }
}
