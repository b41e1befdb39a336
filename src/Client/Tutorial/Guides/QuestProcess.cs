/*
 * Explains the quest list in two halves that share one arrow and one set of locks. Start covers
 * the daily quests and ends with the arrow on the mission tab, without disposing the guide. The
 * caller then hands the first mission row to GuideMission, which finishes the talk, marks the flag
 * and disposes the guide, and so frees the locks of the first half.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;

/// <summary>
/// Explains the daily quests, leads to the missions and explains those. Disposed before its end, it leaves its flag unset.
/// </summary>
public sealed class QuestProcess(IAppHandlers handlers) : AbstractGuide(handlers)
{
    const double MissionFocusSeconds = 2;
    const int TabArrowHeight = 40;

    /// <summary>
    /// Lights an area of 700 by 240 instead of the row's own size.
    /// </summary>
    static readonly Vector2 missionSize = new(700, 240);

    public void Start(QuestListLayer list) => IntroduceAsync(list).Forget(Gone);

    /// <param name="target">The first row of the missions.</param>
    /// <param name="isTutorialMissionV1">The first chain of missions, which ended without a tree ticket.</param>
    public void GuideMission(Box target, bool isTutorialMissionV1) => GuideMissionAsync(target, isTutorialMissionV1).Forget(Gone);

    async Task IntroduceAsync(QuestListLayer list)
    {
        LockBackKey();
        Lock(GuidePaths.QuestDailyTab.In(list));
        Lock(GuidePaths.QuestSpecialTab.In(list));
        // Lock leaves the tabs looking as they are, whereas Disable greys the close button.
        Disable(GuidePaths.QuestClose.In(list));
        list.SetTutorialMode(true);
        Disposable.Create(() => list.Live()?.SetTutorialMode(false)).AddTo(this);

        var missionTab = GuidePaths.QuestMissionTab.In(list);
        // Only this lock ends with the talk; the other two tabs stay locked until the guide is
        // disposed. The player can thus move on to the missions only after the last page.
        using (Lock(missionTab))
        {
            // Its arrival would undo the lock.
            await Wait.Until(() => list.Header is { Interactable: true }, Gone);
            LockContentHeader();
            await TellAsync(
                "<b>まいにちクエスト</b>では\n<b>毎日00:00</b>に<b>3つのクエスト</b>が\n更新されます",
                "着せ替えや水やりなど\n様々なクエストを遊んでみましょう",
                "<b>クエストクリアで報酬GET！！</b>\n<b>3つのクエストすべてをクリア</b>すると\n<b>さらに報酬</b>が獲得できます♪",
                "つぎは<b>やりこみクエスト</b>を\n確認してみましょう");
        }
        PointFromAbove(missionTab, TabArrowHeight);
    }

    async Task GuideMissionAsync(Box target, bool isTutorialMissionV1)
    {
        // The arrow on the mission tab is still standing from IntroduceAsync.
        Arrow.Close();
        await TellAsync(
            "<b>やりこみクエスト</b>はその名の通り！\nクエンロウビヴァルを遊び尽くすための\nクエストです",
            "中には大変なクエストもありますが\nコツコツ進めてみてください",
            "まずは<b>「クエンレットマスター」</b>の\n<b>7つのクエスト</b>のクリアを\n目指してみましょう");
        await FocusAsync(target, Vector2.Zero, missionSize, MissionFocusSeconds, LayerType.Front);

        // The first chain had no ticket at its end, so its players don't hear of one.
        if (!isTutorialMissionV1)
        {
            // No callback is awaited, so the message comes up alongside the tip.
            Tips.Create(TutorialTipsType.TutorialMission);
            await TellAsync("クエンレットマスター最後のごほうびは\n<b>ペローラツリーチケット！</b>\n<b>好きなガチャのペローラツリーを1本選ぶ</b>\nことが出来ます♪");
        }
        await TellAsync("クエストをこなして\nたくさんのアイテムを入手！\nペロリンとネスタヴァルを着飾りましょう♪");
        // Comes after the last awaited message, so a guide that is cut short doesn't get here.
        Service.Tutorial.MarkSeen(TutorialFlag.FirstQuest);
        Dispose();
    }
}
