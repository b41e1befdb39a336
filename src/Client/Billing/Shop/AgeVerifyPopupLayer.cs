/*
 * Hands the age tier that the player picks to the callback from Setup, then closes. Setup has to
 * come before the first tap, since a tap without a callback closes the popup and reports nothing.
 */
namespace Varnel.Ostrel.Billing;

/// <summary>Asks the player's age before each purchase. Only its buttons close it.</summary>
[Screen(SubLayerType.AgeVerifyPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class AgeVerifyPopupLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button age1TierButton = null!;
    [FromTemplate] Q7Button age2TierButton = null!;
    [FromTemplate] Q7Button age3TierButton = null!;
    [FromTemplate] Q7Button closeButton = null!;

    Action<BillingAgeTier>? onVerify;

    public void Setup(Action<BillingAgeTier> onVerify) => this.onVerify = onVerify;

    protected override Task OnOpen()
    {
        // Closing is an answer too: the callback gets Unknown, so the caller hears of a refusal as
        // well.
        Offer(closeButton, BillingAgeTier.Unknown);
        Offer(age1TierButton, BillingAgeTier.Under15);
        Offer(age2TierButton, BillingAgeTier.From16To19);
        Offer(age3TierButton, BillingAgeTier.Over20);
        return base.OnOpen();
    }

    /// <summary>
    /// Left empty, so that a back action doesn't dismiss the popup without reporting a tier.
    /// </summary>
    protected override void OnBack(BackReason reason) { }

    void Offer(Q7Button button, BillingAgeTier tier) => button.Clicked.Subscribe(_ =>
    {
        onVerify?.Invoke(tier);
        Close();
    }).AddTo(this);
}
