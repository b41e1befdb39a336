namespace Varnel.Ostrel.Tutorial;

/// <summary>Explains what a friend may harvest, and where the host's profile is.</summary>
public sealed class VisitProcessSecond(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    public const string ButtonPath = "header/content/base/bottom/profile";

    protected override async Task RunAsync()
    {
        await TellAsync(
            "この方は<b>木の実が実っている</b>ようですね",
            "訪問先の木の実はフレンドになると\n1個収穫できます");
        await ExplainButtonAsync(
            ButtonPath,
            before: "プロフィールを見ることで\nよりくわしく相手のことを知ることができます",
            after: "それでは\n引き続きおでかけを楽しんでください\nまずは<b>レベル3</b>を目指してみましょう！");
    }
}
