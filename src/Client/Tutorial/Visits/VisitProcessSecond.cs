/*
 * Tells its opening texts while the room is still locked by Start, then hands over to
 * ExplainButtonAsync for the profile button.
 */
namespace Varnel.Ostrel.Tutorial;

/// <summary>Explains random visits and what friends may do, and where the host's profile is.</summary>
public sealed class VisitProcessSecond(LayerHandler layer, VisitProcessModule module) : AbstractVisitProcess(layer, module)
{
    public const string ButtonPath = "header/content/base/bottom/profile";

    protected override async Task RunAsync()
    {
        await TellAsync(
            "「きままに」では行き先を指定せずに\nだれかのネスタヴァルにおでかけします",
            "この方は<b>木の実が実っている</b>ようですね",
            "訪問先の木の実はフレンドになると\n1個収穫できます",
            "<b>フレンド</b>を作ると\nお気に入りの<b>コーデを見せ合ったり</b>\nペローラツリーの<b>お世話をしあったり</b>\n他にもできることはもりだくさん！",
            "クエンロウビヴァルを\nより楽しく遊ぶことが出来ます♪");
        // Comes last because it ends by enabling the room; a text after it would run over a usable
        // room.
        await ExplainButtonAsync(
            ButtonPath,
            before: "プロフィールを見ることで\nよりくわしく相手のことを知ることができます",
            after: "それでは\n引き続きおでかけを楽しんでください\nまずは<b>レベル3</b>を目指してみましょう！");
    }
}
