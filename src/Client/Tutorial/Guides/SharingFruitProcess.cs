namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;

/// <summary>
/// Leads through taking the first shared fruit, up to the choice of one to pass on. If a screen fails to come, the tip stays due.
/// </summary>
public sealed class SharingFruitProcess(IAppHandlers handlers, HubControls hub) : AbstractHubGuide(handlers, hub)
{
    /// <summary>The avatars may have to cross the room before a screen opens.</summary>
    const double WalkSeconds = 20;

    static readonly Vector2 balloonsOffset = new(10, -30), balloonsSize = new(550, 200), fruitsSize = new(650, 250);

    // The back key stays free: whoever leaves the screen early only ends the guide.
    public AbstractHubGuide Start() =>
        Run(async () => await OpenScreenAsync() is { } screen && await GuideTakeAsync(screen) && await GuidePassAsync(screen));

    async Task<SharingLayer?> OpenScreenAsync()
    {
        Hub.Room.SharingFruit(SharingFruitMode.StopCameraAndAvorin);
        await TellAsync("ペロリンが<b>何か伝えたい</b>ようです\n聞いてみましょう");
        var canvas = LayerHandler.GetLayerCanvasTransform(LayerType.Back)!;
        await FocusAsync(canvas, balloonsOffset, balloonsSize);

        var tap = await OpenAsync<TutorialMessagePopup>();
        tap.SetupTapOnly(onTap: null);
        await tap.WaitClosedAsync(Gone);

        Hub.Room.SharingFruit(SharingFruitMode.HideOverheads);
        Hub.Room.SharingFruit(SharingFruitMode.SharingFruit);
        await ComesAsync(() => LayerHandler.Find<SharingLayer>() != null, WalkSeconds);
        return LayerHandler.Find<SharingLayer>();
    }

    /// <summary>False if the fruit couldn't be taken, which closes the screen.</summary>
    async Task<bool> GuideTakeAsync(SharingLayer screen)
    {
        var isTaken = false;
        screen.SetTutorialAction(() => isTaken = true);
        screen.HideMessageBox(true);
        var next = GuidePaths.SharingNext.In(screen);
        using (Lock(next))
        {
            await TellAsync("<b>ひみつさん</b>から<b>木の実</b>の<b>おすそわけ</b>を\n受け取ってきてくれたようです！");
            await FocusAsync(next);
        }
        screen.HideMessageBox(false);

        await Wait.Until(() => isTaken || screen.IsClosing, Gone);
        return isTaken;
    }

    async Task<bool> GuidePassAsync(SharingLayer screen)
    {
        await TellAsync("次回からはあなたが<b>おすそわけ</b>すると\n数日中に<b>いい事</b>が起きるようです\n<b>みんなでおすそわけ</b>をし合いましょう");
        var fruits = GuidePaths.SharingFruits.In(screen);
        Lock(GuidePaths.SharingFooter.In(screen));
        Hub.Room.SharingFruit(SharingFruitMode.SharingFruit);
        await TellAsync("さっそく<b>ペロリン</b>があなたのために\n<b>おすそわけ</b>に持っていきたい\n<b>木の実</b>を考えてくれました！\nお願いしてみましょう");
        if (!await ComesAsync(() => fruits.Running || screen.IsClosing, WalkSeconds) || screen.IsClosing) return false;

        await FocusAsync(fruits, Vector2.Zero, fruitsSize);
        await TellAsync("<b>おすそわけ</b>した<b>相手</b>に<b>名前</b>を\n<b>ひみつにしたい</b>時は<b>ひみつ</b>を利用すると\n相手から<b>名前</b>が<b>分からなく</b>なります");
        await FocusAsync(GuidePaths.SharingAnonymous.In(screen));
        await TellAsync("<b>木の実</b>が決まったら<b>おすそわけ</b>に\n<b>持っていって</b>もらいましょう");
        await FocusAsync(GuidePaths.SharingSend.In(screen));
        screen.HideMessageBox(false);
        return true;
    }
}
