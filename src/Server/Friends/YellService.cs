/*
 * Puts the yell rules of Yells into replies for the caller. Sending and collecting change state
 * there first, and the reply is built afterwards, so its totals include the step just taken.
 * Refusals thrown by Yells end the call before any reply is made. Both ways of collecting and the
 * list of received yells share Describe.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Lists, sends and collects yells.</summary>
public sealed class YellService(World world) : VoziYell.VoziYellBase
{
    public override Task<SendVoziList> GetSendVoziListV2(FriendListParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var (friends, next) = call.Page(FriendLists.Of(call, request), request.ListParam);
        // Received holds waiting yells and those collected today, so ReceivedYell stays true for
        // the rest of the day on which a yell is collected.
        var senders = Yells.Received(call).Select(yell => yell.From).ToHashSet();
        return new SendVoziList { SendInfoList = { friends.Select(Row) }, NextOffset = next, SendStatus = Yells.Status(call) };

        // CanSend is false both for a friend who has had today's yell and for one who can't be
        // sent any; ButtonStatus tells the two apart.
        SendInfo Row(long friend) => new()
        {
            User = call.Describe(friend),
            CanSend = Yells.StatusOf(call, friend) == SendButtonStatus.CanSend,
            ReceivedYell = senders.Contains(friend),
            ButtonStatus = Yells.StatusOf(call, friend),
            LoginTime = FriendLists.LastLogin(call, friend, call.Now),
        };
    });

    public override Task<SendReply> SendVozi(MycodeRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // Must come before Status, whose SendTotal then counts this yell.
        Yells.Send(call, Players.Find(call, request.Mycode));
        return new SendReply { SendStatus = Yells.Status(call) };
    });

    public override Task<ReceiveVoziList> GetReceiveVoziList(ListParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var (yells, next) = call.Page(Yells.Received(call), request);
        return Describe(call, yells, next);
    });

    public override Task<ReceiveReply> ReceiveVozi(ReceiveRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // An unknown, expired or already collected id leaves nothing to collect, and Collect
        // refuses. So the list below has an entry at index 0 whenever that line is reached.
        var (collected, rewards) = Yells.Collect(call, Yells.Received(call).Where(yell => yell.Id == request.YellId));
        var list = Describe(call, collected, next: -1);
        return new ReceiveReply
        {
            Rewards = { rewards },
            CanReturn = list.ReceiveInfoList[0].CanReturn,
            ReceiveTotal = list.ReceiveTotal,
            ReceiveLimit = list.ReceiveLimit,
        };
    });

    /// <summary>The oldest first, since they expire first.</summary>
    public override Task<ReceiveVoziBulkReply> ReceiveVoziBulk(ListParam request, ServerCallContext context) => world.Run(context, call =>
    {
        // Received is newest first, so it is turned round. AsEnumerable picks the LINQ Reverse,
        // which yields a sequence; the list's own Reverse works in place and returns nothing. If
        // the limit leaves 7 and 12 wait, the 7 oldest are collected.
        var (collected, rewards) = Yells.Collect(call, Yells.Received(call).AsEnumerable().Reverse());
        // Counted after Collect has stamped its yells, so only those beyond the day's limit
        // remain, 5 in that example.
        var rest = Yells.Waiting(call) > 0 ? "\n残りは明日受け取れます" : "";
        return new ReceiveVoziBulkReply
        {
            Rewards = { rewards },
            Message = $"{collected.Count}件のエールで\n{rewards.Sum(reward => reward.Qty)}zuを受け取りました{rest}",
            ReceiveVoziList = Describe(call, collected, next: -1),
        };
    });

    /// <summary>
    /// ReceiveTotal counts the whole day and not just the yells passed in. CanReturn is worked out
    /// anew for each sender, and turns false once the caller has yelled back or has no sends left.
    /// </summary>
    static ReceiveVoziList Describe(Call call, IEnumerable<Yell> yells, int next) => new()
    {
        ReceiveInfoList =
        {
            yells.Select(yell => new ReceiveInfo
            {
                YellId = yell.Id,
                User = call.Describe(yell.From),
                CanReturn = Yells.StatusOf(call, yell.From) == SendButtonStatus.CanSend,
                Received = yell.CollectedOn is not null,
                ReceiveVozi = call.Rules.Of<YellRules>().Vozi,
            }),
        },
        NextOffset = next,
        ReceiveTotal = Yells.CollectedToday(call),
        ReceiveLimit = call.Rules.Of<YellRules>().CollectsADay,
        SendStatus = Yells.Status(call),
    };
}
