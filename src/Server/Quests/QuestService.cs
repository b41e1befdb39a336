/*
 * Lets the client list quests, fetch gains and claim rewards, all by way of QuestBoard.Running.
 * ProgressList shows where quests stand and leaves unreported gains alone, while Progress hands
 * them out and clears them. The first look at the daily quests also starts their counting.
 */
namespace Varnel.Ostrel.Server.Quests;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>The player's quests: where they stand, what they have gained, and their rewards.</summary>
public sealed class QuestService(World world) : Quest.QuestBase
{
    public override Task<QuestProgressList> ProgressList(QuestListRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var isFirstLook = request.Categories.Contains(QuestCategory.Daily) && !QuestBoard.CountsDays(call);
            if (isFirstLook)
            {
                // Both edits come before the list is made, since QuestBoard reads them. HasOpened
                // starts the counting, and FirstDay keeps tasks that newcomers can't do off the
                // list for the rest of that day.
                call.Edit<QuestNews>(call.Me).HasOpened = true;
                call.Edit<QuestNews>(call.Me).FirstDay = call.Today;
            }
            return new QuestProgressList
            {
                Progress =
                {
                    from quest in QuestBoard.Running(call)
                    where request.Categories.Contains(quest.Master.Category)
                    select quest.Describe(),
                },
            };
        });

    public override Task<QuestProgressList> Progress(Empty request, ServerCallContext context) =>
        world.Run(context, call => new QuestProgressList { Progress = { QuestBoard.Report(call) } });

    public override Task<QuestAchievementReply> Achievement(QuestAchievementRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            if (!QuestBoard.IsOpen(call)) throw new Refusal("クエストはまだ利用できません。");

            // Searching only the running quests limits claims to today's turn of each daily group
            // and the current step of each mission chain. Claim itself refuses what is unfinished
            // or already claimed.
            var quest = QuestBoard.Running(call).FirstOrDefault(quest => quest.Master.Id == request.QuestId);
            var reply = quest?.Claim() ?? throw new Refusal("このクエストは終了しました。");
            // Comes after Claim, which throws on refusal, so a failed attempt leaves the guide in
            // place.
            SkipGuide(call);
            return reply;
        });

    /// <summary>Whoever has claimed a reward needs no guide to the quests.</summary>
    static void SkipGuide(Call call)
    {
        // The flag is added and the signal raised just once.
        if (call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.FirstQuest)) return;

        call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.FirstQuest);
        call.Raise(call.Me, Signal.Tutorial);
    }
}
