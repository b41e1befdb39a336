/*
 * Shows one announcement beside the list, on a strip that is shifted sideways: at 0 the list is in
 * view, at minus its own width the announcement. SetupUser gives what web pages are filled with,
 * then SetupDetail clears the previous announcement, builds either a spawned item or a web page,
 * and brings it into view. Which of closeButton and backButton is active also records how the
 * announcement was reached, and Leave reads that to choose between closing and returning to the
 * list. ClearDetail is shared by both directions, so each new announcement starts with its
 * optional parts hidden.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto.Announcement;
using Coordinate = Proto.Coordinate;
using ViewType = Proto.AnnouncementViewType;

/// <summary>The list of announcements beside a page for one of them; as a start-up popup, that page alone.</summary>
[Screen(SubLayerType.AnnounceLayer, LayerType.Front, LayerStyle.Popup)]
public sealed partial class AnnounceLayer : AbstractSubLayer
{
    const double SlideInSeconds = 0.2, SlideBackSeconds = 0.15;
    const float SubmitAreaHeight = 112;

    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button backButton = null!;
    [FromTemplate] Q7Button webBackButton = null!;
    [FromTemplate] Q7Button submitButton = null!;
    [FromTemplate] Label submitText = null!;
    [FromTemplate] Box viewParent = null!;
    [FromTemplate] ScrollView itemScroll = null!;
    [FromTemplate] Node itemContent = null!;
    [FromTemplate] Box webViewRect = null!;
    [FromTemplate] PageView webPage = null!;
    [FromTemplate] Node loadImage = null!;
    [FromTemplate] AnnounceItem simpleText = null!;
    [FromTemplate] AnnounceItem bigImage = null!;

    AnnounceItem? currentAnnounceItem;
    PageView? webView;
    Action? onSubmit;
    Action<PageMessage>? onMessage;
    string nickname = "", mycode = "";

    public override bool IgnoreCurtainBack => true;

    /// <summary>What pages may know of the player, and who hears their requests.</summary>
    public void SetupUser(string nickname, string mycode, Action<PageMessage> onMessage)
    {
        this.nickname = nickname;
        this.mycode = mycode;
        this.onMessage = onMessage;
    }

    public void SetupDetail(
        AnnouncementDetailReply detail, IReadOnlyList<Coordinate> outfits, bool isPopup, bool canSubmit, Action onSubmit)
    {
        ClearDetail();
        // BackToIndex disposes of the item but leaves its node in place, so the previous one is
        // removed here before another is spawned.
        currentAnnounceItem?.Node.Destroy();
        currentAnnounceItem = null;
        // Set before ShowItem, whose callback turns it off; the other way round, a picture that is
        // ready at once would leave the loading sign on.
        loadImage.Active = detail.ViewType != ViewType.Text;
        if (detail.ViewType is ViewType.Text or ViewType.Image or ViewType.SaleIrregular) ShowItem(detail, outfits);
        else CreateWebView(detail.WebUrl);

        this.onSubmit = onSubmit;
        submitButton.Node.Active = detail.ButtonLabel != "";
        submitButton.Interactable = canSubmit;
        submitText.Text = detail.ButtonLabel;
        // The page's lower edge rises by 112 to make room for the button, and drops to 0 when an
        // empty label hides it.
        webViewRect.OffsetMin = new(0, submitButton.Node.Active ? SubmitAreaHeight : 0);

        closeButton.Node.Active = isPopup;
        backButton.Node.Active = !isPopup;
        // A popup has no list to come from, so it stands in place at once instead of sliding.
        if (isPopup) viewParent.Shift = new(-viewParent.Rect.Width, 0);
        else Slide(-viewParent.Rect.Width, SlideInSeconds);
    }

    protected override Task OnOpen()
    {
        closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        backButton.Clicked.Subscribe(_ => BackToIndex()).AddTo(this);
        webBackButton.Clicked.Subscribe(_ => webView?.Back()).AddTo(this);
        submitButton.Clicked.Subscribe(_ => onSubmit?.Invoke()).AddTo(this);
        ListenToIndex();
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        currentAnnounceItem?.Dispose();
        webView?.Node.Destroy();
        return base.OnClose(force);
    }

    protected override void OnBack(BackReason reason)
    {
        if (!IsStill) return;

        // The button is active just when the web page reported that it can go back, so its history
        // is used up before the announcement is left.
        if (webBackButton.Node.Active) webView?.Back();
        else Leave();
    }

    void Leave()
    {
        // Active only for an announcement opened from the list; a popup, or the list itself,
        // closes instead.
        if (backButton.Node.Active) BackToIndex();
        else Close();
    }

    void BackToIndex()
    {
        currentAnnounceItem?.Dispose();
        ClearDetail();
        closeButton.Node.Active = true;
        backButton.Node.Active = false;
        RefreshNoticeBadge();
        Slide(0, SlideBackSeconds);
    }

    void Slide(float x, double seconds)
    {
        // Going back within the 0.2 seconds of the slide in would otherwise leave two tweens
        // pulling the strip in opposite directions.
        Tween.Kill(viewParent);
        viewParent.TweenShiftX(x, seconds).Ease(Ease.OutCubic);
    }

    /// <summary>Texts and pictures stay, so that they can slide out of view.</summary>
    void ClearDetail()
    {
        webView?.Node.Destroy();
        webView = null;
        webBackButton.Node.Active = submitButton.Node.Active = webViewRect.Active = loadImage.Active = false;
    }

    void ShowItem(AnnouncementDetailReply detail, IReadOnlyList<Coordinate> outfits)
    {
        var isText = detail.ViewType == ViewType.Text;
        currentAnnounceItem = (isText ? simpleText : bigImage).Spawn(itemContent);
        currentAnnounceItem.Setup(detail, outfits, onPictureShown: () => loadImage.Active = false);
        // The scroll view is reused, so the position and momentum of the last announcement must
        // not carry over.
        itemScroll.Content.Shift = itemScroll.Velocity = default;
        itemScroll.Vertical = isText;
    }

    void CreateWebView(string url)
    {
        webViewRect.Active = true;
        // The handlers below hold this local, so they keep to their own page even after webView is
        // replaced; each subscription ends with that page.
        var view = webView = webPage.Spawn(webViewRect);
        view.Started.Subscribe(_ => ShowPageState(isLoading: true)).AddTo(view);
        view.Failed.Subscribe(_ => ShowPageState(isLoading: false)).AddTo(view);
        view.Finished.Subscribe(_ => FillPageAsync(view).Forget(view.Gone)).AddTo(view);
        view.Message.Subscribe(message => onMessage?.Invoke(message)).AddTo(view);
        view.CloseAsked.Subscribe(_ => Leave()).AddTo(view);
        // Loading starts last, when the handlers for its events are in place.
        view.Load(url);

        void ShowPageState(bool isLoading)
        {
            webBackButton.Node.Active = view.CanBack;
            loadImage.Active = isLoading;
        }
    }

    async Task FillPageAsync(PageView view)
    {
        // Hands the values to the page's own setFormVal. The version becomes a number by dropping
        // its dots, "2.10.3" giving 2103, so it must consist of digits and dots or the parse
        // throws.
        await view.CallAsync("setFormVal", Json.Write(new Dictionary<string, object>
        {
            ["mycode"] = mycode,
            ["nickname"] = nickname,
            ["appid"] = NetworkSession.AppId,
            ["versioncode"] = long.Parse(Device.Version.Replace(".", "")),
            ["svrtimemsec"] = TimeUtility.GetCurrentUnixTimestampMillis(),
        }));
        // The loading sign stays until the page has its values, not merely until it has loaded.
        loadImage.Active = false;
    }
}
