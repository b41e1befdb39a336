/*
 * Ties a page view to a screen's title, loading sign and navigation buttons. OnOpen subscribes to
 * the view's signals and the buttons, while Setup stores the codes and the callback, loads the URL
 * and starts the wait for the loading sign. A page that finishes or fails hides the sign and puts
 * its own title in the header. OnClose stops the view and runs the callback.
 */
namespace Varnel.Ostrel;

/// <summary>Shows one of our pages. Its links to elsewhere open in the player's browser.</summary>
public abstract class WebViewLayer : AbstractSubLayer
{
    [FromTemplate] PageView webView = null!;
    [FromTemplate] Node loadingImage = null!;
    [FromTemplate] Label headerLabel = null!;

    /// <summary>Hidden where there is no title; the page then takes its place.</summary>
    [FromTemplate] Node? heading;

    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button? backButton;
    [FromTemplate] Q7Button? forwardButton;
    [FromTemplate] Q7Button? reloadButton;

    Action? onClose;
    string mycode = "", encMycode = "";
    bool loadFinish;

    protected PageView WebView => webView;
    protected Q7Button? BackButton => backButton;
    protected Q7Button? ForwardButton => forwardButton;
    protected virtual bool IsEnableVerticalScrollBar => true;
    protected virtual bool IsEnableBounces => true;

    public void Setup(string mycode, string encMycode, ExternalUrlPage page, bool cleanCache, Action? onClose = null)
    {
        if (page == ExternalUrlPage.Unknown) Close();
        else Setup(mycode, encMycode, ExternalUrl.GetURL(page), ExternalUrl.GetTitle(page), cleanCache, onClose);
    }

    public void Setup(string mycode, string encMycode, string url, string title, bool cleanCache, Action? onClose = null)
    {
        this.mycode = mycode;
        this.encMycode = encMycode;
        this.onClose = onClose;
        if (cleanCache) webView.ClearCache();
        webView.Title = title;
        webView.Load(url);
        ShowTitle(title);
        ShowLoadingAsync().Forget(Gone);
    }

    protected override Task OnOpen()
    {
        webView.Scroll.ShowsBar = IsEnableVerticalScrollBar;
        webView.Scroll.Elastic = IsEnableBounces;
        webView.Started.Subscribe(_ => OnPageStarted()).AddTo(this);
        webView.Finished.Subscribe(_ => OnPageFinished()).AddTo(this);
        // A failure ends loading just as success does, or the loading sign would stay up.
        webView.Failed.Subscribe(_ => OnPageFinished()).AddTo(this);
        // The codes are read when a message arrives, not when subscribing, so those from a later
        // Setup are used.
        webView.Message.Subscribe(message => ExternalUrl.OpenFromPage(message, mycode, encMycode, Gone)).AddTo(this);
        webView.CloseAsked.Subscribe(_ => Close()).AddTo(this);
        backButton?.Clicked.Subscribe(_ => webView.Back()).AddTo(this);
        forwardButton?.Clicked.Subscribe(_ => webView.Forward()).AddTo(this);
        reloadButton?.Clicked.Subscribe(_ => webView.Reload()).AddTo(this);
        closeButton.Clicked.Subscribe(_ => OnCloseButton()).AddTo(this);
        return base.OnOpen();
    }

    protected override async Task OnClose(bool force)
    {
        loadingImage.Active = false;
        webView.Stop();
        // The field is emptied before the call, so the callback runs only once even if it leads
        // back into closing.
        var closed = onClose;
        onClose = null;
        closed?.Invoke();
        await base.OnClose(force);
    }

    protected override void OnBack(BackReason reason)
    {
        // A tap on the curtain does nothing here, and neither does the back key while the screen
        // isn't still.
        if (reason == BackReason.Curtain || !IsStill) return;

        // Back walks through the page's history first and closes the screen only when none is
        // left.
        if (webView.CanBack) webView.Back();
        else Close();
    }

    protected virtual void OnCloseButton() => Close();

    protected virtual void OnPageStarted() { }

    /// <summary>
    /// An override must call this one, or the loading sign stays up and the title isn't updated.
    /// </summary>
    protected virtual void OnPageFinished()
    {
        // Stays true from then on, so a page that finishes during the way in never brings up the
        // sign.
        loadFinish = true;
        loadingImage.Active = false;
        ShowTitle(webView.Title);
    }

    void ShowTitle(string title)
    {
        headerLabel.Text = title;
        heading?.Active = title != "";
    }

    /// <summary>Only a page that takes longer than the screen's way in needs a sign.</summary>
    async Task ShowLoadingAsync()
    {
        await WaitTransition();
        // Both are checked after the wait, because the page may have finished or the screen begun
        // to close meanwhile, and nothing would hide the sign again.
        if (!loadFinish && !IsClosing) loadingImage.Active = true;
    }
}
