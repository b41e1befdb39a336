/*
 * Shows a web page in a popup whose back button is visible only while the web view has a page to
 * return to. OnOpen hides that button and the toggle first; the page events then keep the button
 * up to date.
 */
namespace Varnel.Ostrel;

public sealed class WebViewPopup : WebViewLayer
{
    [FromTemplate] Toggle notDisplayToggle = null!;

    /// <summary>The player doesn't want to see it again.</summary>
    public Observable<bool> OnToggleChecked => notDisplayToggle.Changed;

    public override bool UseCurtain => true;
    protected override LayerTransitionType InTransitionType => LayerTransitionType.SCALE_IN;
    protected override LayerTransitionType OutTransitionType => LayerTransitionType.SCALE_OUT;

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
        // CanBack is read again, as it may have changed since the page started.
        OnPageStarted();
    }
}
