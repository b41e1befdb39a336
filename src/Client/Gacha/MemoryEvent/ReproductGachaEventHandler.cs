namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ReproductGachaEvent;
using Varnel.Ostrel.Shop;
using EventClient = Varnel.Ostrel.Proto.ReproductGachaEvent.ReproductGachaEvent.ReproductGachaEventClient;

/// <summary>
/// Runs the memory event inside the shop: key fragments open the book at a past gacha, which can be drawn until the memory ends.
/// </summary>
/// <param name="start">Starts what changes the screen, unless something else does that already.</param>
/// <param name="playOpenBookAnim">Plays the opening's scene to its end.</param>
/// <param name="onClose">The player leaves the event.</param>
public sealed partial class ReproductGachaEventHandler(
    IAppHandlers handlers, ShopAvorinController avatars, ShopPotItemHolder room, Action<Func<Task>> start,
    Func<LotteryResult, Task> playOpenBookAnim, Func<GotoGachaParam, Task> gotoGacha, Action onClose) : AbstractHandler(handlers)
{
    readonly Property<float> cameraZoom = new(0.5f);

    ReproductGachaEventLayer? top;
    ReproductGachaEventHeader? eventHeader;
    ReproductGachaEventTimer? timer;
    GlobalHeader? globalHeader;
    DetailInfo? detail;

    /// <summary>A reload was refused, so the prices may be another month's.</summary>
    bool isOutdated;

    /// <summary>Of the memory whose gacha is on show.</summary>
    long currentTimeLimit;
    /// <summary>A gacha reports its category while it loads, before the countdown is there.</summary>
    bool isPairShown;

    /// <summary>The event's front screen shows, and has the stage.</summary>
    public bool IsOpen => top.Live() is { IsClosing: false };

    /// <summary>Loads the event. False after a failure.</summary>
    public async Task<bool> Setup()
    {
        await ReloadAsync();
        return !isOutdated;
    }

    public async Task Open()
    {
        if (detail is null) return;

        var screen = await OpenAsync<ReproductGachaEventLayer>();
        if (screen != top) Listen(top = screen);
        screen.Show(detail, Master.Item.GetOrDefault);
        await PoseAvatarsAsync(screen);

        var header = globalHeader = globalHeader.Live() ?? await Service.Header.GetContentsHeaderAsync().WaitAsync(Gone);
        header.ShowTab(GlobalHeader.SHOWTYPE.None);
        eventHeader = await OpenAsync<ReproductGachaEventHeader>();
        eventHeader.Setup(detail.EventItemCount, () => OnTapHowTo(detail.HowToPlayUrl));
        header.AddContent(eventHeader.Content);
        header.MoveFront();
    }

    /// <param name="defaultThemeId">0 for the open memory's.</param>
    public GotoGachaParam GetGotoGachaParam(int defaultThemeId) => GotoGachaParam.To(defaultThemeId, detail?.OpenThemeInfo);

    /// <summary>Shows the countdown again after a draw.</summary>
    public Task SetupTimer(Action onAction) => SetupTimer(currentTimeLimit, onAction);

    /// <summary>Shows the countdown over a gacha, if the player came to it from the event.</summary>
    /// <param name="onAction">The memory has ended, and the player has been told.</param>
    public async Task SetupTimer(long timeLimit, Action onAction)
    {
        if (!TemporaryData.Get(TemporaryKey.ReproductGachaEvent, false)) return;

        currentTimeLimit = timeLimit;
        var countdown = timer = await OpenAsync<ReproductGachaEventTimer>();
        countdown.Setup(timeLimit, () => TellEndAsync().Forget(countdown.Gone));
        countdown.AdjustTimer(isPairShown);

        async Task TellEndAsync()
        {
            // A cover, or a story that still plays, would hide it.
            await Wait.Until(() => !LayerHandler.HasAnySublayer(LayerType.Front), countdown.Gone);
            var popup = await OpenAsync<PopupLayer>(LayerType.Front);
            popup.SetupSimple("ビヴァルズメモリーが閉じました\n水やりをしてカケラを集めましょう", "イベントTOPへ", onAction);
        }
    }

    public void ChangeCategory(bool isPair)
    {
        isPairShown = isPair;
        timer.Live()?.AdjustTimer(isPair);
    }

    /// <summary>Closes the front screen with all that lies on it. The stage stays as it is.</summary>
    public void Close()
    {
        CloseScreens();
        Service.Header.ReleaseHeader(globalHeader, force: true);
        globalHeader = null;
    }

    /// <summary>Empties the stage.</summary>
    public void Clear()
    {
        avatars.DisposeRenderTextureMode();
        room.SetFashionDistantView(false);
        avatars.Clear();
        room.Clear();
    }

    protected override void OnDispose()
    {
        Clear();
        Close();
    }

    Task<DetailInfo?> RequestDetailAsync() =>
        Network.TryCallAsync(to => new EventClient(to).DetailAsync(new Empty()), repeatable: true).WaitAsync(Gone);

    void Listen(ReproductGachaEventLayer screen)
    {
        screen.OpenClicked.SubscribeFlow(OnOpenReproductAsync).AddTo(screen);
        screen.CloseMemoryClicked.SubscribeFlow(OnCloseProductAsync).AddTo(screen);
        screen.GotoGachaClicked.Subscribe(_ => GotoGacha(themeId: 0)).AddTo(screen);
        screen.StampCard.StampClicked.SubscribeFlow(OpenBannerAsync).AddTo(screen);
        screen.StampCard.RewardClicked.Subscribe(itemId => Service.ItemDetail.Open(itemId, allowGotoShop: false)).AddTo(screen);
        // Each month has a stamp card of its own.
        screen.Expired.Merge(TimeUtility.GetNewDayObservable()).Subscribe(_ => ReloadAsync().Forget(Gone)).AddTo(screen);
        screen.Leaving.Subscribe(_ => onClose()).AddTo(screen);
    }

    async Task PoseAvatarsAsync(ReproductGachaEventLayer screen)
    {
        var outfits = UserModel.Fashion.GetCoordinatesEmptyHanded();
        avatars.Clear();
        await avatars.CreateAsync(GachaType.FashionPair, outfits).WaitAsync(screen.Gone);
        avatars.UpdatePositionForReproductEvent();
        avatars.SetupRenderTextureMode(room.TargetCamera, screen.RenderTexture, cameraZoom, updateRect: null);
        room.SetFashionDistantView(true);
    }

    void GotoGacha(int themeId) => start(() => gotoGacha(GetGotoGachaParam(themeId) with { UseFade = true }));

    async Task OpenBannerAsync(int themeId)
    {
        if (detail?.ThemeList.FirstOrDefault(theme => theme.ThemeId == themeId) is not { } theme) return;
        if (LayerHandler.Find<ShopDetailBannerLayer>() is not null) return;

        var banner = await OpenAsync<ShopDetailBannerLayer>();
        banner.Setup(new ThemeItem(theme));
        banner.GotoShopButtonObservable.Take(1).Subscribe(_ =>
        {
            GotoGacha(themeId);
            banner.Close();
        }).AddTo(banner);
    }

    void OnTapHowTo(string url) => Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Howto, url);

    async Task ReloadAsync()
    {
        var reply = await RequestDetailAsync();
        isOutdated = reply is null;
        if (isOutdated) LayerHandler.Find<ReproductGachaEventConfirm>()?.Close();
        Refresh(reply);
    }

    void Refresh(DetailInfo? reply)
    {
        if (reply is null) return;

        detail = reply;
        top.Live()?.Show(reply, Master.Item.GetOrDefault);
        if (LayerHandler.Find<ReproductGachaEventConfirm>() is { IsClosing: false } question) ShowPrice(question);
    }
}
