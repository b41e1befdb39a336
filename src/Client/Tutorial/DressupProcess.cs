namespace Varnel.Ostrel.Tutorial;

/// <summary>The explanations of the dress-up scene. Each reports true once the player has read it.</summary>
public sealed class DressupProcess(LayerHandler layer) : IFinisher
{
    public Observable<bool> FinishObservable => Start();

    public Observable<bool> Start() => Tell(
        TutorialTipsType.Unknown,
        "<b>好きなお洋服</b>を選んでみましょう\n奥のペロリンをさわれば\n<b>着せ替えるペロリン</b>を変更できます",
        "よりこまかくアイテムを探すには\n下のタブを使うと便利です♪");

    public Observable<bool> StartCharacterCreate() => Tell(
        TutorialTipsType.Unknown,
        "顔や服など、ペロリンの見た目を\nより細かく調整できます",
        "下のタブから変えたい部分を\n選んでください");

    public Observable<bool> StartZoomIn() => Tell(
        TutorialTipsType.Dressup1,
        "ズーム機能を使えば\nより詳細に着用アイテムを確認できます",
        "この状態では拡大・縮小もできます\n細部までおしゃれを楽しみましょう♪");

    public Observable<bool> StartLightOff() => Tell(
        TutorialTipsType.Dressup2,
        "ライト機能を使うとお部屋の明るさを\n切り替えることができます",
        "明るいアイテムはお部屋を暗くすると\nイメージがしやすくなります♪");

    /// <summary>Where no picture needs the room, it keeps clear of the avatars.</summary>
    Observable<bool> Tell(TutorialTipsType tip, params string[] pages) =>
        new ProcessObservable(layer, raised: tip == TutorialTipsType.Unknown)
            .CreateStep(new ProcessObservable.Param(pages, tip)).Select(_ => true);
}
