namespace Varnel.Ostrel.Tutorial;

/// <summary>The explanations of the dress-up scene. Each ends when it has been read.</summary>
public sealed class DressupProcess(LayerHandler layer) : IDisposable
{
    // Where no picture needs the room, it keeps clear of the avatars.
    readonly Narrator narrator = new(layer), aboveAvatars = new(layer, popup => popup.Raise());

    public Task Start() => aboveAvatars.TellAsync(
        "<b>好きなお洋服</b>を選んでみましょう\n奥のペロリンをさわれば\n<b>着せ替えるペロリン</b>を変更できます",
        "よりこまかくアイテムを探すには\n下のタブを使うと便利です♪");

    public Task StartCharacterCreate() => aboveAvatars.TellAsync(
        "顔や服など、ペロリンの見た目を\nより細かく調整できます",
        "下のタブから変えたい部分を\n選んでください");

    public Task StartZoomIn()
    {
        narrator.Tips.Create(TutorialTipsType.Dressup1);
        return narrator.TellAsync(
            "ズーム機能を使えば\nより詳細に着用アイテムを確認できます",
            "この状態では拡大・縮小もできます\n細部までおしゃれを楽しみましょう♪");
    }

    public Task StartLightOff()
    {
        narrator.Tips.Create(TutorialTipsType.Dressup2);
        return narrator.TellAsync(
            "ライト機能を使うとお部屋の明るさを\n切り替えることができます",
            "明るいアイテムはお部屋を暗くすると\nイメージがしやすくなります♪");
    }

    public void Dispose()
    {
        narrator.Dispose();
        aboveAvatars.Dispose();
    }
}
