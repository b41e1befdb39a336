/*
 * Shows the fragment count and passes taps on the rules button to the callback from Setup, which
 * the owner calls after opening the header.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>The key fragments that the player has, and the way to the event's rules.</summary>
[Screen(SubLayerType.ReproductGachaEventHeaderLayer, LayerType.Middle, LayerStyle.Header)]
public sealed class ReproductGachaEventHeader : LendingHeader
{
    [FromTemplate] Q7Button buttonHowTo = null!;
    [FromTemplate] Label eventItemCount = null!;

    Action? onHowTo;

    public void Setup(int itemCount, Action onHowTo)
    {
        this.onHowTo = onHowTo;
        eventItemCount.Text = $"{itemCount}";
    }

    public void EnableHowToButton(bool enable) => buttonHowTo.Interactable = enable;

    protected override Task OnOpen()
    {
        // The callback is read at each tap, so a later Setup replaces it; before the first, a tap
        // does nothing.
        buttonHowTo.Clicked.Subscribe(_ => onHowTo?.Invoke()).AddTo(this);
        return base.OnOpen();
    }
}
