namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Master;

/// <summary>Lies over a login board: tells how to go on, and what the days after its completion bring.</summary>
[Screen(SubLayerType.LoginBonus, LayerType.Back, LayerStyle.Fade)]
public sealed class LoginBonusLayer : AbstractSubLayer
{
    [FromTemplate] Label attentionLabel = null!;
    [FromTemplate] Q7Button nextButton = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button historyButton = null!;
    [FromTemplate] Node extraRewardGroup = null!;
    [FromTemplate] Q7Image extraRewardThumb = null!;
    [FromTemplate] Label extraRewardName = null!;

    bool hasExtraReward;

    /// <summary>The list of items below the close button would swallow the back key.</summary>
    public override bool IgnoreBack => !closeButton.Node.Active;

    /// <summary>Does what a tap beside the board does, also for the keyboard.</summary>
    public Observable<Unit> NextClicked => nextButton.Clicked;

    public Observable<Unit> CloseClicked => closeButton.Clicked;
    public Observable<Unit> HistoryClicked => historyButton.Clicked;

    public void Setup(string attentionText, Color attentionTextColor, ClientItemMst? extraReward)
    {
        attentionLabel.Text = attentionText;
        attentionLabel.Color = attentionTextColor;
        hasExtraReward = extraReward != null;
        ShowExtraReward(true);
        if (extraReward == null) return;

        extraRewardName.Text = extraReward.Name;
        extraRewardThumb.SetItemThumbnailAsync(extraReward.Category, IconSize.S, extraReward.Id, setNativeSize: false, variant: "");
    }

    public void ShowAttention(bool show) => nextButton.Node.Active = historyButton.Node.Active = show;

    public void ShowClose(bool show) => closeButton.Node.Active = show;

    public void ShowExtraReward(bool show) => extraRewardGroup.Active = show && hasExtraReward;

    protected override void OnBack(BackReason reason) => closeButton.Clicked.Raise(Unit.Default);
}
