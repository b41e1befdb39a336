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
            select new QuestMasterItem(quest)
            {
                StartAt = run.Period.Start,
                EndAt = run.Period.End,
                BgImgUrl = run.Entry.Picture == "" ? "" : new Uri(run.Entry.Picture).AbsolutePath,
                TextColor = run.Entry.TextColor,
            },
        },
    };
}
