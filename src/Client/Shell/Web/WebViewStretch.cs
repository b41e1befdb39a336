/*
 * Shows a web page with back and forward buttons that stay in place and go dead when the history
 * has nothing that way.
 */
namespace Varnel.Ostrel;

/// <summary>A page over the whole screen, during which the avatars keep silent.</summary>
[Screen(SubLayerType.WebViewStretch, LayerType.Front, LayerStyle.Page)]
public sealed class WebViewStretch : WebViewLayer
{
    protected override bool MutesAvatars => true;

    protected override Task OnOpen()
    {
        // Runs before any page event, so the buttons don't open in the template's state.
        ShowHistory();
        return base.OnOpen();
    }

    protected override void OnPageStarted() => ShowHistory();

    protected override void OnPageFinished()
    {
        base.OnPageFinished();
        ShowHistory();
    }

    void ShowHistory()
    {
        BackButton?.Interactable = WebView.CanBack;
        ForwardButton?.Interactable = WebView.CanForward;
    }
}
