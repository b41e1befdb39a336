/*
 * Shows a web page in a popup, whose back button appears when the history has an earlier page to
 * return to.
 */
namespace Varnel.Ostrel;

[Screen(SubLayerType.WebViewPopup, LayerType.Front, LayerStyle.Popup)]
public sealed class WebViewPopup : WebViewLayer
{
    [FromTemplate] Toggle notDisplayToggle = null!;

    /// <summary>The player doesn't want to see it again.</summary>
    public Observable<bool> OnToggleChecked => notDisplayToggle.Changed;

    protected override Task OnOpen()
    {
        notDisplayToggle.Node.Active = false;
        BackButton?.Node.Active = false;
        return base.OnOpen();
    }

    protected override void OnPageStarted() => BackButton?.Node.Active = WebView.CanBack;

    protected override void OnPageFinished()
    {
        base.OnPageFinished();
        // Asks again once the page has loaded, as CanBack may have changed since it started.
        OnPageStarted();
    }
}
