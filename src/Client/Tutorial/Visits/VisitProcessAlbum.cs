/*
 * Runs one ExplainButtonAsync round on the header's album button, so the room that Start has
 * locked is given back once the second text ends.
 */
namespace Varnel.Ostrel.Tutorial;

/// <summary>Shows where the host's album is.</summary>
public sealed class VisitProcessAlbum(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    public const string ButtonPath = "header/content/base/bottom/album";

    protected override Task RunAsync() => ExplainButtonAsync(
        ButtonPath,
        before: "訪問先やプロフィールからは\nその人の<b>オモイデアルバム</b>を\n見ることが出来ます",
        after: "素敵なペロリンを見つけたら\nアルバムを開いてみましょう！\n<b>気になるフォトにはリアクション</b>を\nつけてみましょう♪");
}
