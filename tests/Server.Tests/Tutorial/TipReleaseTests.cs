namespace Varnel.Ostrel.Server.Tests.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;
using Varnel.Ostrel.Server.Tests.Gifts;
using Varnel.Ostrel.Server.Tutorial;
using static Varnel.Ostrel.Proto.TutorialFlag;

public sealed class TipReleaseTests
{
    [Fact]
    public async Task One_tip_at_a_time_may_start_after_the_quests_guide_and_none_for_what_the_player_has_found_unaided()
    {
        await using var pair = await Pair.StartAsync();
        pair.Act(pair.Ann, call => call.Edit<TutorialState>(call.Me).Done.Clear());
        Assert.Empty(Released());

        Read(FirstQuest);
        foreach (var tip in new[] { SearchProfile, OpenCoordinationBook })
        {
            Assert.Equal([tip], Released());
            Assert.Equal([tip], Released());
            Read(tip);
        }
        pair.Act(pair.Ann, call => call.Count(QuestTask.TreeReplant));
        Assert.Empty(Released());

        void Read(TutorialFlag tip) => pair.Act(pair.Ann, call => call.Edit<TutorialState>(call.Me).Done.Add(tip));

        List<TutorialFlag> Released()
        {
            Arrive(pair);
            var state = pair.Read(pair.Ann, call => call.Get<TutorialState>(call.Me));
            return [.. state.MayStart.Except(state.Done)];
        }
    }

    [Fact]
    public async Task What_speaks_up_unasked_keeps_ten_minutes_apart_and_comes_neither_at_two_arrivals_in_a_row_nor_after_a_restart()
    {
        await using var pair = await Pair.StartAsync();
        Tell(FirstTutorialMyPot);
        Assert.False(MayBegin(FirstQuest));
        Assert.False(MayBegin(Unknwn, isOpened: true));

        Arrive(pair);
        Arrive(pair);
        Assert.False(MayBegin(FirstQuest));
        Pass(10);
        Assert.True(MayBegin(FirstQuest));
        Assert.False(MayBegin(EditProfile));
        new Tutorial.TutorialClient(pair.Ann.Connection).DropInterruption(new()); // the player was busy
        Assert.True(MayBegin(FirstQuest));
        Assert.False(MayBegin(EditProfile));
        Assert.True(MayBegin(FirstQuest)); // cut short, it begins anew
        Tell(FirstQuest);

        Pass(10);
        Arrive(pair);
        Assert.False(MayBegin(EditProfile));
        Assert.True(MayBegin(Unknwn, isOpened: true));

        Pass(20);
        Arrive(pair);
        Arrive(pair);
        await pair.PassAsync(TimeSpan.Zero);
        Arrive(pair);
        Assert.False(MayBegin(EditProfile));
        Arrive(pair);
        Assert.True(MayBegin(EditProfile));

        // Whoever comes back after hours may be greeted at once, and the clock may have been set back meanwhile.
        await pair.PassAsync(TimeSpan.FromHours(3));
        Assert.True(MayBegin(Unknwn));
        await pair.PassAsync(TimeSpan.FromHours(-1));
        Assert.True(MayBegin(Unknwn));

        void Tell(TutorialFlag flag)
        {
            pair.Act(pair.Ann, call => call.Edit<TutorialState>(call.Me).Done.Remove(flag));
            new Tutorial.TutorialClient(pair.Ann.Connection).UpdateTutorialFlagV2(new() { Flag = flag });
        }

        bool MayBegin(TutorialFlag flag, bool isOpened = false)
        {
            pair.Act(pair.Ann, call => call.Edit<TutorialState>(call.Me).Done.Remove(flag));
            return new Tutorial.TutorialClient(pair.Ann.Connection).BeginInterruption(new() { Flag = flag, IsOpened = isOpened }).MayBegin;
        }

        void Pass(int minutes) => pair.Test.Time.Now += TimeSpan.FromMinutes(minutes);
    }

    static void Arrive(Pair pair) => new Home.HomeClient(pair.Ann.Connection).GetMyHomeInfo(new());
}
