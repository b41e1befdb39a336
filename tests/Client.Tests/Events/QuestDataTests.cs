/*
 * Checks two functions of QuestData that need no running game. GetHintButtonType picks the button
 * from a quest's task and key, and CreateSource joins the server's progress with the quest master
 * into the rows of a list.
 */
namespace Client.Tests.Events;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class QuestDataTests
{
    /// <summary>
    /// Dressup gets its hint whatever the key says. For SpWatering the key is compared by whole
    /// words between colons, so COUNT:MORE still matches and COUNTS doesn't.
    /// </summary>
    [Theory]
    [InlineData(QuestTask.Dressup, "SP_WATERING:COUNT", QuestHintButtonType.Dressup)]
    [InlineData(QuestTask.Care, "SP_WATERING:COUNT", QuestHintButtonType.None)]
    [InlineData(QuestTask.SpWatering, "SP_WATERING:COUNT:MORE", QuestHintButtonType.ReturnVisit)]
    [InlineData(QuestTask.SpWatering, "SP_WATERING:COUNTS", QuestHintButtonType.None)]
    [InlineData(QuestTask.SpGachaPlay, "SP_GACHA_PLAY:GACHA_ID", QuestHintButtonType.None)]
    [InlineData(QuestTask.SpHarvest, "SP_HARVEST:ITEM_ID:COUNT", QuestHintButtonType.PeloraNoteWithSearchText)]
    [InlineData(QuestTask.GiftSend, "SP_GIFT_SEND:ITEM_ID:COUNT", QuestHintButtonType.None)]
    [InlineData(QuestTask.GiftSend, "", QuestHintButtonType.None)]
    public void The_task_decides_on_the_hint_and_else_the_whole_words_of_its_key(QuestTask task, string key, QuestHintButtonType hint) =>
        Assert.Equal(hint, QuestData.GetHintButtonType(task, key));

    /// <summary>
    /// "done" has no Order, so 0 puts it first although it is already rewarded. "won" and "late"
    /// share Order 2, and the cleared one goes first, against their order in both inputs. "unknown"
    /// has no master and gets no row; the banner comes last, if it is allowed.
    /// </summary>
    [Theory]
    [InlineData(true, "done early won late banner")]
    [InlineData(false, "done early won late")]
    public void Quests_keep_their_order_and_extra_rewards_stay_out_of_the_master(bool allowsBanner, string expected)
    {
        var masters = new QuestMasterRepository();
        QuestMasterItem[] quests =
        [
            new() { Id = "late", Order = 2, Rewards = { new Reward { ItemId = "usual" } } },
            new() { Id = "won", Order = 2 },
            new() { Id = "early", Order = 1 },
            new() { Id = "done", Category = QuestCategory.Mission },
        ];
        masters.UpdateMaster(new() { Items = { quests } }, currentTime: 0);
        QuestProgress[] progress =
        [
            new() { QuestId = "done", Status = QuestStatus.Rewarded },
            new() { QuestId = "late", ExtraRewards = { new Reward { ItemId = "extra" } } },
            new() { QuestId = "unknown" },
            new() { QuestId = "won", Status = QuestStatus.Clear },
            new() { QuestId = "early" },
        ];

        var rows = QuestData.CreateSource(new() { Progress = { progress }, VeskOn = true }, masters, allowsBanner);

        Assert.Equal(expected, string.Join(' ', rows.Select(row => row.IsVesk ? "banner" : row.QuestId)));
        Assert.Equal(["usual", "extra"], rows[3].Master.Rewards.Select(reward => reward.ItemId));
        // The extra reward must be added to a copy. In the master's own object it would remain and
        // be added again with the next list.
        Assert.Single(quests[0].Rewards);
    }
}
