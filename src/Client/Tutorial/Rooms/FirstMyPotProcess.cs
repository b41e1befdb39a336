namespace Varnel.Ostrel.Tutorial;

/// <summary>Shows a player who has just arrived in the own room where the game goes on.</summary>
public sealed class FirstMyPotProcess(LayerHandler layer, Node footer) : AbstractProcess(layer)
{
    public const string DressupTabPath = "coordinateTab", VisitTabPath = "visitTab";

    const float TabInset = 6;

    readonly Subject<bool> finishSubject = new();

    /// <summary>Reports true when the last page has been read.</summary>
    public Observable<bool> FinishObservable => finishSubject;

    public void Start() => RunAsync().Forget(Gone);

    public override void Dispose()
    {
        base.Dispose();
        Tips.Close();
        finishSubject.Dispose();
    }

    async Task RunAsync()
    {
        await TellAsync(
            "それではここからはあなたが自由に\nクエンロウビヴァルを遊んでみましょう",
            "ガチャで手に入れたアイテムを楽しむなら\n<b>コーデ</b>から<b>着せ替え</b>や<b>模様替え</b>を\nしてみましょう♪");
        await FocusAsync(footer, DressupTabPath, inset: TabInset);
        await TellAsync("フレンドを探したり、お世話を手伝って\nzuを集めるなら\n<b>おでかけ</b>から<b>きままに</b>を選ぶと\n良いでしょう");
        await FocusAsync(footer, VisitTabPath, inset: TabInset);
        Tips.Create(TutorialTipsType.FirstMyPot);
        await TellAsync("迷ったら<b>遊び方</b>を見てみましょう\n今までのおさらいや\nより詳細な説明を知ることができます♪");
        finishSubject.OnNext(true);
        Dispose();
    }
}
