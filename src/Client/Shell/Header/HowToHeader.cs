/*
 * Forwards taps on its button to the callback from Setup, while its base class lends the content
 * to another header and destroys it on closing.
 */
namespace Varnel.Ostrel;

/// <summary>A button that explains a screen.</summary>
[Screen(SubLayerType.HowToHeader, LayerType.Middle, LayerStyle.Header)]
public sealed class HowToHeader : LendingHeader
{
    [FromTemplate] Q7Button howToButton = null!;

    Action? onHowTo;

    public void Setup(Action? onHowTo) => this.onHowTo = onHowTo;

    protected override Task OnOpen()
    {
        // The field is read at each tap, so Setup may come after the opening; without a callback a
        // tap does nothing.
        howToButton.Clicked.Subscribe(_ => onHowTo?.Invoke()).AddTo(this);
        return base.OnOpen();
    }
}
