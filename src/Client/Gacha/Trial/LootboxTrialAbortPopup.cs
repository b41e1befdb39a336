/*
 * Asks for a last decision before or after the trial draw, with texts to match the step. One
 * answer is taken, passed on as a bool, and the popup closes.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>Asks whether the player really gives the trial up.</summary>
[Screen(SubLayerType.LootboxTrialAbortPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxTrialAbortPopup : AbstractSubLayer
{
    [FromTemplate] Node contentBeforeLottery = null!;
    [FromTemplate] Node contentAfterLottery = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Label closeButtonText = null!;
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label confirmButtonText = null!;

    /// <param name="onSelect">True stays in the trial.</param>
    public void Setup(Trial7GachaStep gachaStep, Action<bool> onSelect)
    {
        // Every step other than AfterGacha gets the wording from before the draw.
        var hasDrawn = gachaStep == Trial7GachaStep.AfterGacha;
        contentAfterLottery.Active = hasDrawn;
        contentBeforeLottery.Active = !hasDrawn;
        confirmButtonText.Text = hasDrawn ? "もう少し悩む" : "やっぱりためす";
        closeButtonText.Text = hasDrawn ? "購入しない" : "やめる";
        // Both buttons feed one stream, so Take(1) lets the first tap win even if the other button
        // follows at once.
        confirmButton.Clicked.Select(_ => true).Merge(closeButton.Clicked.Select(_ => false)).Take(1).Subscribe(stays =>
        {
            onSelect(stays);
            Close();
        }).AddTo(this);
    }

    /// <summary>
    /// Back does nothing, so the question must be answered with a button.
    /// </summary>
    protected override void OnBack(BackReason reason) { }
}
