/*
 * Fills a popup from its opener's arguments in Setup and leads taps on its buttons to the
 * callbacks given there; only the back key also goes on to the base class's OnBack.
 */
namespace Varnel.Ostrel;

/// <summary>Shows a picture from the net, with an optional button. Its opener closes it.</summary>
[Screen(SubLayerType.RawImagePopup, LayerType.Front, LayerStyle.Popup)]
public sealed class RawImagePopup : AbstractSubLayer
{
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Q7Button mainButton = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Label label = null!;
    [FromTemplate] SeType seType;

    Action? closeAction;
    bool ignoreBack;

    public void Setup(string url, string mainLabel, Action? mainAction, Action? closeAction, bool ignoreBack)
    {
        this.closeAction = closeAction;
        this.ignoreBack = ignoreBack;
        if (seType != SeType.None) PlaySe(seType.ToName());
        rawImage.SetTextureAsync(url, setNativeSize: true);
        mainButton.Node.Active = mainAction != null;
        mainButton.Clicked.Subscribe(_ => mainAction?.Invoke()).AddTo(this);
        label.Text = mainLabel;
    }

    protected override Task OnOpen()
    {
        // closeAction is read at the tap, not here, so Setup may also come after opening.
        // Subscribing before the base call lets the button answer while the opening motion is
        // awaited.
        closeButton.Clicked.Subscribe(_ => closeAction?.Invoke()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        // IsStill is tested here although the base class tests it too, or closeAction would run
        // during the motions.
        if (ignoreBack || !IsStill) return;

        closeAction?.Invoke();
        base.OnBack(reason);
    }
}
