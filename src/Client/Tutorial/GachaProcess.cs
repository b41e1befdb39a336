/*
 * Leads a player through the first gacha with pages of narration and one arrow. Flags are set
 * before the text has been read, so a repeated call stays silent even while the first popup is
 * open; GuideAfter has no flag and speaks at each call. GuideDetail also hands GuideGacha to the
 * screen as a callback. The waits hang on Gone, which Dispose ends.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Gacha;

/// <summary>Explains the first gacha. The shop says when each guide is due; all but the last show once in a stay.</summary>
public sealed class GachaProcess(LayerHandler layer) : Thing, IDisposable
{
    const double FashionTabDelay = 0.3;
    const int FashionTabArrowOffset = 40;

    /// <summary>
    /// Only the first one's arrow is used, even where the raised one speaks.
    /// </summary>
    readonly Narrator narrator = new(layer), aboveSheet = new(layer, popup => popup.Raise());

    bool alreadyThemeOpen, alreadyGachaOpen, alreadyLotteryOpen;

    /// <summary>A theme's screen has been explained.</summary>
    public bool AlreadyPlay { get; private set; }

    public void SkipTutorial() => alreadyThemeOpen = alreadyGachaOpen = alreadyLotteryOpen = AlreadyPlay = true;

    public void GuideTheme() => GuideThemeAsync().Forget(Gone);

    /// <summary>Locks the screen, and frees its tabs when the player shall choose fashion.</summary>
    public void GuideDetail(GachaSelector screen)
    {
        // Set before the early return, so a screen opened later, or after SkipTutorial, gets the
        // callback too.
        screen.SetTutorialDelegate(GuideGacha);
        if (AlreadyPlay) return;

        AlreadyPlay = true;
        screen.SetToggleInteractable(false);
        screen.SetButtonInteractable(false);
        GuideFashionTabAsync(screen).Forget(Gone);
    }

    public void GuideLottery() => TellOnce(
        aboveSheet, ref alreadyLotteryOpen,
        "今回は特別に7回連続を0zuでまわせます\n7回連続では<b>7個目のアイテム</b>が\n<b>必ずR以上</b>！とってもお得なまわし方です",
        "更に今回だけ！！\nあなたが満足いくまでガチャを\n引きなおす事ができます♪");

    /// <summary>Ends when it has been read.</summary>
    public Task GuideAfter() => narrator.TellAsync("すてきなお洋服が手に入りましたね！\nさっそくペロリンを\n着せ替えてあげましょう");

    public void Dispose()
    {
        Destroy();
        narrator.Dispose();
        aboveSheet.Dispose();
    }

    async Task GuideThemeAsync()
    {
        // TellOnce reads its flag after this wait, so a SkipTutorial in the meantime still
        // silences the guide.
        await Wait.Until(() => !layer.ExistsCurtain(), Gone);
        TellOnce(
            narrator, ref alreadyThemeOpen,
            "たくさんのガチャがありますね\nガチャには「zu」が必要です",
            "今回は特別に0zuでまわせます！\n気になるガチャを選んでみましょう");
    }

    async Task GuideFashionTabAsync(GachaSelector screen)
    {
        await Wait.Until(() => screen.IsRevealed, Gone);
        await aboveSheet.TellAsync("<b>画面下のアイコンをタップ</b>で\n<b>「ネスタヴァル」</b>と<b>「ファッション」</b>\nどちらのガチャをまわすか\n切り替えることができます");
        await Wait.Seconds(FashionTabDelay, Gone);
        // Without a live tab the guide goes on, just without an arrow.
        if (screen.CurrentFashionTab.Live() is { } tab) narrator.Arrow.Set(tab.WorldCenter, FashionTabArrowOffset);
        await aboveSheet.TellAsync("今回はファッションをまわしてみましょう");
        screen.SetToggleInteractable(true);
    }

    void GuideGacha()
    {
        narrator.Arrow.Close();
        TellOnce(aboveSheet, ref alreadyGachaOpen, "まわすガチャを決めたら\n<b>「まわす」</b>をタップしましょう");
    }

    /// <summary>
    /// An async method can't take a ref flag, so this one starts the narration and returns without
    /// waiting for it.
    /// </summary>
    void TellOnce(Narrator narrator, ref bool told, params string[] pages)
    {
        if (!told) narrator.TellAsync(pages).Forget(Gone);
        told = true;
    }
}
