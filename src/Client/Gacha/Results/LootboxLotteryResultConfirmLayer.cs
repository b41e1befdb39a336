/*
 * Offers the buttons that suit the kind of draw and reports the player's choice as a bool. Setup
 * picks the buttons and stores the callback, and OnOpen connects the clicks to it. True stands for
 * drawing again, buying or keeping; false for closing, leaving a trial or retrying the tutorial.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>The choice after a draw: again, close, buy a trial's result, or keep the tutorial's. But for close, it stays open.</summary>
[Screen(SubLayerType.LootboxLotteryResultConfirm, LayerType.Middle, LayerStyle.Page)]
public sealed class LootboxLotteryResultConfirmLayer : AbstractSubLayer
{
    /// <summary>
    /// Other stores get an empty label on the button.
    /// </summary>
    static readonly Dictionary<StoreType, string> ConfirmTextsByStore = new()
    {
        [StoreType.Gacha] = "もう一度まわす",
        [StoreType.EventTicketLottery] = "もう一度まわす",
        [StoreType.CampEvent] = "もう一度つくる",
    };

    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Label confirmLabel = null!;
    [FromTemplate] Q7Button confirmTrialButton = null!;
    [FromTemplate] Q7Button closeTrialButton = null!;
    [FromTemplate] Label confirmTrialLabel = null!;
    [FromTemplate] Q7Button retryTutorialButton = null!;
    [FromTemplate] Q7Button confirmTutorialButton = null!;

    Action<bool>? onConfirm;

    public Vector3 CloseButtonPosition => closeButton.Node.WorldPosition;

    /// <param name="price">Of a trial's result, in yen.</param>
    public void Setup(bool isRetry, bool isTutorial, bool isTrial, int price, StoreType storeType, Action<bool> onConfirm)
    {
        this.onConfirm = onConfirm;
        // A trial hides both usual buttons, even with isRetry set, and shows its own two instead.
        confirmButton.Node.Active = isRetry && !isTrial;
        closeButton.Node.Active = !isTutorial && !isTrial;
        confirmTrialButton.Node.Active = closeTrialButton.Node.Active = isTrial;
        confirmTutorialButton.Node.Active = retryTutorialButton.Node.Active = isTutorial;
        confirmLabel.Text = ConfirmTextsByStore.GetValueOrDefault(storeType, "");
        confirmTrialLabel.Text = $"{price}円で購入する";
    }

    protected override Task OnOpen()
    {
        Observable.Merge(confirmButton.Clicked, confirmTrialButton.Clicked, confirmTutorialButton.Clicked)
            .Subscribe(_ => onConfirm?.Invoke(true)).AddTo(this);
        // Both report false and leave the layer open, unlike closeButton, so the receiver has to
        // take it from there.
        closeTrialButton.Clicked.Merge(retryTutorialButton.Clicked).Subscribe(_ => onConfirm?.Invoke(false)).AddTo(this);
        closeButton.Clicked.Subscribe(_ => Decline()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        // Back stands in for the close button and does nothing where that is hidden: a trial or
        // tutorial must be answered by its own buttons.
        if (IsStill && closeButton.Node.Active) Decline();
    }

    void Decline()
    {
        // Reported before Close, so the receiver runs while the layer is still open.
        onConfirm?.Invoke(false);
        Close();
    }
}
