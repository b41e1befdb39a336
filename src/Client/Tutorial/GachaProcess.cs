namespace Varnel.Ostrel.Tutorial;

/// <summary>Explains the first gacha. The shop says when each guide is due; all but the last show once in a stay.</summary>
public sealed class GachaProcess(LayerHandler layer) : Thing, IDisposable
{
    const double FashionTabDelay = 0.3;
    const int FashionTabArrowOffset = 40;

    readonly MessageCreator messageCreator = new(layer);
    readonly ArrowCreator arrowCreator = new(layer);

    bool alreadyThemeOpen, alreadyGachaOpen, alreadyLotteryOpen;

    /// <summary>A theme's screen has been explained.</summary>
    public bool AlreadyPlay { get; private set; }

    public void SkipTutorial() => alreadyThemeOpen = alreadyGachaOpen = alreadyLotteryOpen = AlreadyPlay = true;

    public void GuideTheme() => TellOnce(
        ref alreadyThemeOpen,
        "たくさんのガチャがありますね\nガチャには「zu」が必要です",
        "今回は特別に0zuでまわせます！\n気になるガチャを選んでみましょう");

    /// <summary>Locks the screen, and frees its tabs when the player shall choose fashion.</summary>
    public void GuideDetail(Box? fashionTab, Action<bool> setToggleInteractable, Action<bool> setButtonInteractable)
    {
        if (AlreadyPlay) return;

        AlreadyPlay = true;
        setToggleInteractable(false);
        setButtonInteractable(false);
        GuideFashionTabAsync(fashionTab, setToggleInteractable).Forget(Gone);
    }

    public void GuideGacha()
    {
        arrowCreator.Close();
        TellOnce(ref alreadyGachaOpen, "まわすガチャを決めたら\n<b>「まわす」</b>をタップしましょう");
    }

    public void GuideLottery() => TellOnce(
        ref alreadyLotteryOpen,
        "今回は特別に7回連続を0zuでまわせます\n7回連続では<b>7個目のアイテム</b>が\n<b>必ずR以上</b>！とってもお得なまわし方です",
        "更に今回だけ！！\nあなたが満足いくまでガチャを\n引きなおす事ができます♪");

    /// <summary>Ends when it has been read.</summary>
    public Task GuideAfter() => TellAsync("すてきなお洋服が手に入りましたね！\nさっそくペロリンを\n着せ替えてあげましょう");

    public void Dispose()
    {
        Destroy();
        arrowCreator.Close();
    }

    async Task GuideFashionTabAsync(Box? fashionTab, Action<bool> setToggleInteractable)
    {
        await TellAsync("<b>画面下のアイコンをタップ</b>で\n<b>「ネスタヴァル」</b>と<b>「ファッション」</b>\nどちらのガチャをまわすか\n切り替えることができます");
        await Wait.Seconds(FashionTabDelay, Gone);
        if (fashionTab.Live() is { } tab) arrowCreator.Set(tab.WorldPosition, FashionTabArrowOffset);
        await TellAsync("今回はファッションをまわしてみましょう");
        setToggleInteractable(true);
    }

    Task TellAsync(string page) => Callbacks.WaitAsync(done => messageCreator.Create([page], done), Gone);

    void TellOnce(ref bool told, params string[] pages)
    {
        if (!told) messageCreator.Create(pages, onFinish: null);
        told = true;
    }
}
