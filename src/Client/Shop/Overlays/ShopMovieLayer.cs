/*
 * Plays a movie in the web view of its base class. The close button and the back action both lead
 * through StopAsync, which stops the page's video before Close, and OnClose then lets the
 * background music resume.
 */
namespace Varnel.Ostrel.Shop;

/// <summary>Shows a theme's movie, which is a page with the function "stopVideo".</summary>
[Screen(SubLayerType.ShopMovieLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class ShopMovieLayer : WebViewLayer
{
    Action? resumeBGM;
    bool isBack;

    protected override bool IsEnableVerticalScrollBar => false;
    protected override bool IsEnableBounces => false;

    public void Setup(string url, string title, Action? resumeBGM)
    {
        this.resumeBGM = resumeBGM;
        Setup(mycode: "", encMycode: "", url, title, cleanCache: false);
    }

    protected override void OnCloseButton() => StopAsync().Forget(Gone);

    protected override void OnBack(BackReason reason)
    {
        // A back is ignored unless the layer is still. The flag must be set before closing starts,
        // because OnClose reads it to leave out the sound.
        if (!IsStill) return;

        isBack = true;
        OnCloseButton();
    }

    protected override Task OnClose(bool force)
    {
        var closing = base.OnClose(force);
        resumeBGM?.Invoke();
        if (!isBack) PlaySe(UISeType.NG.ToName());
        return closing;
    }

    /// <summary>A page that has failed can be left, too.</summary>
    async Task StopAsync()
    {
        try
        {
            await WebView.CallAsync("stopVideo", "{}");
        }
        finally
        {
            Close();
        }
    }
}
