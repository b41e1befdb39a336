/*
 * Follows the tutorial from its first steps to the features that missions and levels open. The
 * base class gets three missions and a tree whose badge needs two fruits, and the last test relies
 * on these numbers. Steps and flags are held by the server: the client sends a step, and learns of
 * changes made there only by loading again. Online.Calls lists the requests since it was last
 * read, so each check covers just the steps before it.
 */
namespace Client.Tests.User;

using Client.Tests.Items;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Tutorial;

public sealed class TutorialTests() : PlayerTests(
    new QuestSet { Quests = { Mission(1, QuestTask.ProfileUpdate), Mission(2, QuestTask.Gacha), Mission(3, QuestTask.OwnBadge) } },
    new TreeMasterList { List = { new TreeMasterItem { TreeId = "tree", FruitId = ItemTable.Fruit, BadgeId = "badge", NeedFruit = 2 } } })
{
    // The Id has to match the texts passed to QuenletMasterQuestStep, such as mission:TUTORIAL_01
    // for level 1.
    static QuestMasterItem Mission(int level, QuestTask task) =>
        new() { Id = $"mission:TUTORIAL_0{level}", Group = "first", Level = level, Task = task };

    [Fact]
    public void Steps_are_kept_by_the_server_and_end_the_guidance()
    {
        var tutorial = User.Tutorial;
        Online.Await(tutorial.LoadFlagForInitAsync());
        Assert.Equal((TutorialStep.Unknown, false), (tutorial.Step, tutorial.Completed));
        Assert.True(Online.Await(tutorial.UpdateStepAsync(TutorialStep.Naming)));
        // Two updates are asked for but only one appears in the calls: the flag is turned down
        // without a request.
        Assert.False(Online.Await(tutorial.UpdateFlagAsync(TutorialFlag.FirstTutorialCare)));
        Assert.Equal("GetTutorialFlag UpdateTutorialFlagV2", Online.Calls);

        // Changes the state on the server behind the client's back, so that only a load can bring
        // Care and the end of the guidance.
        Happen(call => call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.FirstTutorialCare));
        Online.Phone.Run(0.6);
        // Two loads started together share one request, and awaiting the second is enough to see
        // the result.
        Task[] loads = [tutorial.LoadFlagAsync(), tutorial.LoadFlagAsync()];
        Online.Await(loads[1]);
        Assert.Equal((TutorialStep.Care, true, "GetTutorialFlag"), (tutorial.Step, tutorial.Completed, Online.Calls));

        Assert.False(tutorial.IsReleasePhoto);
        Online.PassTime(TimeSpan.FromMinutes(30));
        Assert.True(tutorial.IsReleasePhoto);
        // Once released, the photo stays released even if the clock goes back to long before the
        // 30 minutes.
        Online.PassTime(TimeSpan.FromDays(-30));
        Assert.True(tutorial.IsReleasePhoto);
    }

    [Fact]
    public void A_step_that_the_server_didnt_take_isnt_done()
    {
        Online.StopServer();
        // The step is kept only after the server took it, so without a connection it remains
        // Unknown.
        Assert.False(Online.Await(User.Tutorial.UpdateStepAsync(TutorialStep.PotPreset)));
        Assert.Equal(TutorialStep.Unknown, User.Tutorial.Step);
        Online.StartServer();
    }

    [Fact]
    public void Missions_and_levels_open_features()
    {
        Online.Await(User.InitializeLoadAsync());
        var contents = User.Tutorial;
        Assert.False(contents.IsOpenQuest(out var level));
        // IsOpenQuest hands out the level it needs, 3, and raising the account to just that level
        // opens it.
        User.Account.UpdateLevel(new LevelInfo { Level = level }, null, 0);
        Assert.Equal((3, true), (level, contents.IsOpenQuest(out _)));

        contents.SetupRemainQuenletMasterList("first", 0);
        // Two fruits meet NeedFruit, yet the notice stays away until the missions have opened the
        // feature.
        User.OwnItem.Upsert(ItemTable.Fruit, 2);
        Assert.False(User.Notice.Exists(NoticeType.FruitCollection));
        contents.QuenletMasterQuestStep("mission:TUTORIAL_01");
        Assert.Equal((true, false),
            (contents.IsReleaseQuenletMasterProgress(QuestTask.Gacha), contents.IsReleaseQuenletMasterProgress(QuestTask.OwnBadge)));
        contents.QuenletMasterQuestStep("mission:TUTORIAL_02");
        User.OwnItem.Upsert(ItemTable.Fruit, 1);
        Assert.True(User.Notice.Exists(NoticeType.FruitCollection));
        Assert.Equal(ItemTable.Fruit, Online.TemporaryData.Get<string>(TemporaryKey.LastCanMakeFruit));

        // Upsert adds to the count: 3 - 1 = 2 is still enough for a badge, and the next one leaves
        // 1, which isn't.
        User.OwnItem.Upsert(ItemTable.Fruit, -1);
        Assert.True(User.Notice.Exists(NoticeType.FruitCollection));
        User.OwnItem.Upsert(ItemTable.Fruit, -1);
        Assert.False(User.Notice.Exists(NoticeType.FruitCollection));
    }
}
