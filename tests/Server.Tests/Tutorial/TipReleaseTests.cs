/*
 * Checks in which order and at what pace a player is offered tutorial tips. Read marks a tip as
 * done in the player's state. Arrive fetches the home page over the player's connection and then
 * reads from the state which tips may start and aren't done, so each call to it stands for one
 * more homecoming.
 */
namespace Varnel.Ostrel.Server.Tests.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Tests.Gifts;
using Varnel.Ostrel.Server.Tutorial;

public sealed class TipReleaseTests
{
    [Fact]
    public async Task Tips_come_one_by_one_with_pauses_after_the_quests_guide_and_none_before_its_mission()
    {
        await using var pair = await Pair.StartAsync();
        // Starts with nothing done, so the first quest's guide is still open and holds back the
        // tips.
        pair.Act(pair.Ann, call => call.Edit<TutorialState>(call.Me).Done.Clear());
        Assert.Empty(Arrive());

        Read(TutorialFlag.FirstQuest);
        // The second pause ends because the clock is set back.
        foreach (var (tip, minutes) in new[]
        {
            (TutorialFlag.SearchProfile, 10), (TutorialFlag.OpenCoordinationBook, -60), (TutorialFlag.OpenPotLayout, 10),
        })
        {
            Assert.Equal([tip], Arrive());
            // Coming home again without having read the tip brings the same one, not the next.
            Assert.Equal([tip], Arrive());
            Read(tip);
            // The tip is read, but the pause after it still holds back the next.
            Assert.Empty(Arrive());
            await pair.PassAsync(TimeSpan.FromMinutes(minutes));
        }
        Assert.Empty(Arrive());

        // A feature that the player has found unaided needs no tip.
        pair.Act(pair.Ann, call =>
        {
            call.Edit<TutorialState>(call.Me).Done.Remove(TutorialFlag.OpenCoordinationBook);
            call.Edit<TutorialState>(call.Me).Done.Remove(TutorialFlag.OpenPotLayout);
            call.Edit<TutorialState>(call.Me).MayStart.Clear();
            call.Count(QuestTask.CoordinateSaveFashion);
        });
        // OpenCoordinationBook is passed over although it isn't in Done, because
        // CoordinateSaveFashion has been counted.
        Assert.Equal([TutorialFlag.OpenPotLayout], Arrive());

        void Read(TutorialFlag tip) => pair.Act(pair.Ann, call => call.Edit<TutorialState>(call.Me).Done.Add(tip));

        List<TutorialFlag> Arrive()
        {
            new Home.HomeClient(pair.Ann.Connection).GetMyHomeInfo(new());
            var state = pair.Read(pair.Ann, call => call.Get<TutorialState>(call.Me));
            return [.. state.MayStart.Except(state.Done)];
        }
    }
}
