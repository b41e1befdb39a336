/*
 * Presents the tour's screen from a BivarsTourInfo and reports its taps as observables. Setup sets
 * the colours and pictures and ends with ShowStatus, which shows the level and points and passes
 * the pass's state to SetBuyPassStatus. The latter two can also be called alone, to refresh the
 * screen without loading the pictures again.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>The tour's map, with the level and its points above it and the buttons below.</summary>
[Screen(SubLayerType.BivarsTourLayer, LayerType.Back)]
public sealed class BivarsTourLayer : AbstractSubLayer
{
    [FromTemplate] Image bottomBackground = null!;
    [FromTemplate] Q7Button closeBtn = null!, claimRewardBtn = null!, obtainExpRouteBtn = null!, tryOnBtn = null!;
    [FromTemplate] Q7Button buyEventPassBtn = null!, boughtEventPassBtn = null!;
    [FromTemplate] Q7Image obtainExpRouteIcon = null!, currentPassExpIcon = null!;
    [FromTemplate] Q7RawImage tryOnImage = null!;
    [FromTemplate] Label currentPassLevelText = null!, currentPassExpText = null!, needPassExpText = null!;
    [FromTemplate] GaugeBar currentPassExpGaugeBar = null!;
    [FromTemplate] Node confetti = null!, points = null!, maxMark = null!;
    [FromTemplate] BivarsTourLayout layout = null!;

    public override bool IgnoreBack => true;
    public BivarsTourLayout Layout => layout;
    public Observable<Unit> CloseClicked => closeBtn.Clicked;
    public Observable<Unit> ClaimClicked => claimRewardBtn.Clicked;
    /// <summary>
    /// Only one of the two pass buttons is active at a time, so their taps are merged; a subscriber
    /// can't tell from the signal whether the pass is owned.
    /// </summary>
    public Observable<Unit> PassClicked => buyEventPassBtn.Clicked.Merge(boughtEventPassBtn.Clicked);
    public Observable<Unit> TryOnClicked => tryOnBtn.Clicked;
    public Observable<Unit> RoutesClicked => obtainExpRouteBtn.Clicked;

    public void Setup(BivarsTourInfo info, bool isTryOnActive)
    {
        bottomBackground.Color = info.Background.BottomColor.ToColor();
        tryOnBtn.Node.Active = isTryOnActive;
        tryOnImage.SetTextureAsync(info.Background.TryOnBtnUrl, setNativeSize: false);
        currentPassExpIcon.SetItemThumbnailAsync(IconSize.S, info.ExpItemId, setNativeSize: false, variant: "");
        obtainExpRouteIcon.SetItemThumbnailAsync(IconSize.S, info.ExpItemId, setNativeSize: false, variant: "");
        ShowStatus(info);
    }

    public void ShowStatus(BivarsTourInfo info)
    {
        var level = info.LevelInfo;
        // A NeedExp of 0 marks the top level, where the points are replaced by the max mark.
        var isTop = level.NeedExp == 0;
        currentPassLevelText.Text = $"{level.Level}";
        currentPassExpText.Text = $"{level.Exp}";
        needPassExpText.Text = $"{level.NeedExp}Pt";
        points.Active = !isTop;
        maxMark.Active = isTop;
        // At the top level the gauge is simply full, which also avoids dividing by 0. Below it, 30
        // of 120 gives 0.25; the cast keeps the division from being done in whole numbers.
        currentPassExpGaugeBar.SetValue(isTop ? 1 : (float)level.Exp / level.NeedExp, isInstant: true, round: 0);
        SetBuyPassStatus(info.Purchased, info.CanClaimReward);
    }

    /// <summary>
    /// Swaps the two pass buttons, while the claim button stays in place and is only enabled or
    /// disabled.
    /// </summary>
    public void SetBuyPassStatus(bool isOwnPass, bool canClaimReward)
    {
        buyEventPassBtn.Node.Active = !isOwnPass;
        boughtEventPassBtn.Node.Active = isOwnPass;
        claimRewardBtn.Interactable = canClaimReward;
    }

    public void ShowConfetti() => confetti.Active = true;
}
