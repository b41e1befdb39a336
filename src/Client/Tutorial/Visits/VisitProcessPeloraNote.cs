/*
 * Runs one ExplainButtonAsync round on the header's note button: a text, the focused button, a
 * second text, and then the room is usable again.
 */
namespace Varnel.Ostrel.Tutorial;

/// <summary>Shows where the host's notes are.</summary>
public sealed class VisitProcessPeloraNote(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    public const string ButtonPath = "header/content/base/bottom/note";

    protected override Task RunAsync() => ExplainButtonAsync(
        ButtonPath,
        before: "訪問先やプロフィールからは\nその人が<b>公開しているペローラノート</b>を\n見ることが出来ます",
        after: "挨拶やコーデの感想など、ノートに\n<b>コメントを残して交流</b>してみましょう♪");
}
