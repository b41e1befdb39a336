namespace Varnel.Ostrel.Server.Quests;

using Google.Protobuf;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>All quests, each with its present or next run. Clients keep the table, so pictures are named by their paths alone.</summary>
sealed class QuestTable : IMasterSource
{
    public IMessage Make(Rules rules, Calendar calendar) => new QuestMstReply
    {
        Items =
        {
            from run in calendar.Running<QuestSet>().Concat(calendar.Coming<QuestSet>())
            from quest in run.Entry.Quests
            select Describe(quest, run.Entry, run.Period),
        },
    };

    static QuestMasterItem Describe(QuestMasterItem quest, QuestSet set, Period period)
    {
        var item = new QuestMasterItem(quest)
        {
            StartAt = period.Start,
            EndAt = period.End,
            BgImgUrl = set.Picture == "" ? "" : new Uri(set.Picture).AbsolutePath,
            TextColor = set.TextColor,
        };
        item.Rewards.Clear();
        item.Rewards.Add(PlayerQuest.RewardsOf(quest, period));
        return item;
    }
}
