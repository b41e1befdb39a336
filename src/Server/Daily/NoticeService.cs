namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

/// <summary>The badges in the player's menus.</summary>
public sealed class NoticeService(World world) : Notice.NoticeBase
{
    /// <summary>Whether a reward still waits behind these badges. Until it is claimed, a look at the page doesn't put them out.</summary>
    static readonly Dictionary<string, Func<Call, bool>> rewards = new()
    {
        [NoticeKey.QuestClear.WireName()] = call => QuestBoard.HasReward(call, QuestCategory.Daily),
        [NoticeKey.MissionClear.WireName()] = call => QuestBoard.HasReward(call, QuestCategory.Mission),
        [NoticeKey.QuestSpecialClear.WireName()] = call => QuestBoard.HasReward(call, QuestCategory.Special),
        [NoticeKey.VoziYellReceive.WireName()] = call => Yells.Waiting(call) > 0,
    };

    public override Task<NoticeListV2> GetList(Empty request, ServerCallContext context) =>
        world.Run(context, call => call.Get<Notices>(call.Me).ListAt(call.Now));

    public override Task<NoticeListV2> Remove(NoticeList request, ServerCallContext context) => world.Run(context, call =>
    {
        var notices = call.Edit<Notices>(call.Me);
        foreach (var key in request.Keys)
            if (rewards.GetValueOrDefault(key)?.Invoke(call) != true) notices.Badges.Remove(key);
        return notices.ListAt(call.Now);
    });

    public override Task<Empty> TodayInit(Empty request, ServerCallContext context) => world.Do(context, _ => { });
}
