namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Gacha;

/// <summary>Explains the first gacha. The shop says when each guide is due; all but the last show once in a stay.</summary>
public sealed class GachaProcess(LayerHandler layer) : Thing, IDisposable
{
    const double FashionTabDelay = 0.3;
    const int FashionTabArrowOffset = 64;

    readonly MessageCreator messageCreator = new(layer), aboveSheet = new(layer, raised: true);
    readonly ArrowCreator arrowCreator = new(layer);

    bool alreadyThemeOpen, alreadyGachaOpen, alreadyLotteryOpen;

    /// <summary>A theme's screen has been explained.</summary>
    public bool AlreadyPlay { get; private set; }

    public void SkipTutorial() => alreadyThemeOpen = alreadyGachaOpen = alreadyLotteryOpen = AlreadyPlay = true;

    /// <param name="themes">The list to choose from.</param>
    public void GuideTheme(Node themes) => GuideThemeAsync(themes).Forget(Gone);

    /// <summary>Locks the screen, and frees its tabs when the player shall choose fashion.</summary>
    public void GuideDetail(GachaSelector screen)
    {
        screen.SetTutorialDelegate(() => GuideGacha(screen));
        if (AlreadyPlay) return;

        AlreadyPlay = true;
        screen.SetToggleInteractable(false);
        screen.SetButtonInteractable(false);
        GuideFashionTabAsync(screen).Forget(Gone);
    }

    public void GuideLottery() => TellOnce(
        aboveSheet, ref alreadyLotteryOpen, TapGoal.On(() => layer.Find<LootboxConfirmLayer>()?.OpenOffers ?? [], countsEarly: true),
        "今回は特別に7回連続を0zuでまわせます\n7回連続では<b>7個目のアイテム</b>が\n<b>必ずR以上</b>！とってもお得なまわし方です",
        "更に今回だけ！！\nあなたが満足いくまでガチャを\n引きなおす事ができます♪");

    /// <summary>Ends when it has been read.</summary>
    public Task GuideAfter() => TellAsync(messageCreator, goal: null, "すてきなお洋服が手に入りましたね！\nさっそくペロリンを\n着せ替えてあげましょう");

    public void Dispose()
    {
        Destroy();
        arrowCreator.Close();
    }

    async Task GuideThemeAsync(Node themes)
    {
        await Wait.Until(() => !layer.ExistsCurtain(), Gone);
        TellOnce(
            messageCreator, ref alreadyThemeOpen, TapGoal.On(themes),
            "たくさんのガチャがありますね\nガチャには「zu」が必要です",
            "今回は特別に0zuでまわせます！\n気になるガチャを選んでみましょう");
    }

    async Task GuideFashionTabAsync(GachaSelector screen)
    {
        await Wait.Until(() => screen.IsRevealed, Gone);
        var tab = TapGoal.On(screen.CurrentFashionTab);
        await TellAsync(aboveSheet, tab, "<b>画面下のアイコンをタップ</b>で\n<b>「ネスタヴァル」</b>と<b>「ファッション」</b>\nどちらのガチャをまわすか\n切り替えることができます");
        if (!tab.IsMeant) await PointAtFashionTabAsync(screen, tab);
        screen.SetToggleInteractable(true);
    }

    async Task PointAtFashionTabAsync(GachaSelector screen, TapGoal goal)
    {
        await Wait.Seconds(FashionTabDelay, Gone);
        if (screen.CurrentFashionTab.Live() is { } tab) arrowCreator.Set(tab.WorldCenter, FashionTabArrowOffset);
        await TellAsync(aboveSheet, goal, "今回はファッションをまわしてみましょう");
    }

    void GuideGacha(GachaSelector screen)
    {
        arrowCreator.Close();
        TellOnce(aboveSheet, ref alreadyGachaOpen, TapGoal.On(screen.DrawButton), "まわすガチャを決めたら\n<b>「まわす」</b>をタップしましょう");
    }

    Task TellAsync(MessageCreator narrator, TapGoal? goal, string page) =>
        Callbacks.WaitAsync(done => narrator.Create([page], done, goal), Gone);

    static void TellOnce(MessageCreator narrator, ref bool told, TapGoal goal, params string[] pages)
    {
        if (!told) narrator.Create(pages, onFinish: null, goal);
        told = true;
    }
}
