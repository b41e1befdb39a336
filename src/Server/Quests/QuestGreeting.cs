/*
 * Fills the quest part of the home reply. The order in Fill matters: the login is counted first,
 * so that its gain is in the report of the same reply, and the report then empties what it has
 * told. Announce remembers in QuestNews what it has announced, so that coming home again brings no
 * second badge.
 */
namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>Coming home counts the day, announces new quests and tells what has moved meanwhile.</summary>
sealed class QuestGreeting : IReplyFiller<MyHomeInfoReply>
{
    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        // Zero only until the first homecoming of the day; later ones find the count and add
        // nothing.
        if (call.Get<TaskCounts>(player).On(call.Today, QuestTask.LoginDayCount) == 0) call.Count(QuestTask.LoginDayCount);
        if (QuestBoard.IsOpen(call)) Announce(call);
        reply.QuestProgress = new QuestProgressList
        {
            Progress = { QuestBoard.Report(call) },
            QuenletMasterGroup = FirstMissions.Group,
            QuenletMasterStatus = FirstMissions.Level(call),
        };
    }

    static void Announce(Call call)
    {
        var news = call.Get<QuestNews>(call.Me);
        if (news.Daily != call.Today)
        {
            call.Edit<QuestNews>(call.Me).Daily = call.Today;
            call.Notify(call.Me, NoticeKey.Quest, until: Time.StartOf(call.Today.AddDays(1)));
        }

        var newest = call.Calendar.Running<QuestSet>().Where(run => run.Entry.Category == QuestCategory.Special)
            .Select(run => run.Period).MaxBy(period => period.Start);
        // Only the newest run is compared, so several that began since the last visit share one
        // badge. Null means that no special quests are running.
        if (newest is null || newest.Start <= news.Special) return;

        call.Edit<QuestNews>(call.Me).Special = newest.Start;
        call.Notify(call.Me, NoticeKey.QuestSpecial, until: newest.End);
    }
}
