/*
 * Sends, lists and collects yells under daily limits. A Yell is stored with its receiver, while
 * the sender's YellDay remembers whom they have yelled at today, so the two limits are counted
 * from different documents. Nothing is reset at midnight: dates are compared with call.Today at
 * each reading. Send clears away the receiver's old yells, and Collect only stamps them.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Proto.VoziYell;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>The daily cheers between friends.</summary>
public static class Yells
{
    static readonly Source source = new("zuエール");

    public static SendStatus Status(Call call)
    {
        var limit = call.Rules.Of<YellRules>().SendsADay;
        // The bonus is a limit of its own and isn't added. With a usual limit of 10, a bonus of 15
        // gives 15, and one of 5 leaves 10 with MonthTotalBonus false.
        var raised = (int)MonthBonus.Of(call, MonthBonusType.VoziYellSendLimit);
        return new SendStatus
        {
            DefaultSendLimit = limit,
            SendLimit = Math.Max(limit, raised),
            MonthTotalBonus = raised > limit,
            SendTotal = SentToday(call).Count,
        };
    }

    /// <summary>
    /// AlreadySend is tested first, so it holds even when the sends are used up or the friendship
    /// has ended since.
    /// </summary>
    public static SendButtonStatus StatusOf(Call call, long other) =>
        SentToday(call).Contains(other) ? SendButtonStatus.AlreadySend
        : Friendships.IsFriend(call, other) && Blocks.Sees(call, other) && HasSendsLeft(call) ? SendButtonStatus.CanSend
        : SendButtonStatus.CanNotSend;

    public static void Send(Call call, long other)
    {
        // The order decides which message the player gets. After the first two checks, CanNotSend
        // can only mean that the other isn't a friend or is hidden by a block.
        if (SentToday(call).Contains(other)) throw new Refusal("このフレンドには今日はもうエールを送りました。");
        if (!HasSendsLeft(call)) throw new Refusal("今日はこれ以上エールを送れません。\nまた明日お願いします。");
        if (StatusOf(call, other) != SendButtonStatus.CanSend) throw new Refusal("zuエールはフレンドにだけ送れます。");

        var day = call.Edit<YellDay>(call.Me);
        // Read while Day still has its old date: on a new day SentToday is empty, so the names of
        // the earlier day drop out.
        day.SentTo = [.. SentToday(call), other];
        day.Day = call.Today;
        // The list is completed before anything is deleted, so the deletions can't disturb the
        // enumeration.
        foreach (var old in call.All<Yell>(other).Where(yell => !Lasts(call, yell)).ToList()) call.Delete(old);
        var yell = call.Edit<Yell>(other, call.NewId());
        yell.From = call.Me;
        yell.SentOn = call.Today;
        FriendRequests.Tell(call, other, NoticeKey.VoziYellReceive);
        NeighbourDeed.Answer(call, other, Deed.Yell);
    }

    /// <summary>Those that wait and those collected today, newest first.</summary>
    public static List<Yell> Received(Call call) =>
    [
        .. call.All<Yell>(call.Me).Where(yell => Lasts(call, yell) && Blocks.Sees(call, yell.From))
            .OrderByDescending(yell => yell.Id, StringComparer.Ordinal),
    ];

    public static int Waiting(Call call) => Received(call).Count(yell => yell.CollectedOn is null);

    /// <summary>
    /// Blocks aren't considered here, unlike in Received, so blocking a sender doesn't win back
    /// part of the day's limit.
    /// </summary>
    public static int CollectedToday(Call call) => call.All<Yell>(call.Me).Count(yell => yell.CollectedOn == call.Today);

    /// <summary>Collects as many of the yells as the day's limit allows, and answers which and what they brought.</summary>
    public static (List<Yell> Collected, List<Reward> Rewards) Collect(Call call, IEnumerable<Yell> yells)
    {
        var rules = call.Rules.Of<YellRules>();
        var waiting = yells.Where(yell => yell.CollectedOn is null).ToList();
        if (waiting.Count == 0) throw new Refusal("受け取れるエールがありません。");
        // The order of the given yells decides which are taken. With a limit of 10 and 8 collected
        // today, the first 2 of 5 are. At the limit Take yields none, which leads to the second
        // refusal.
        var collected = waiting.Take(rules.CollectsADay - CollectedToday(call)).Select(call.Edit).ToList();
        if (collected.Count == 0) throw new Refusal("今日はこれ以上エールを受け取れません。\nまた明日お願いします。");

        foreach (var yell in collected) yell.CollectedOn = call.Today;
        FriendBadges.Settle(call);
        // One reward covers them all: 3 yells at 5 Vozi give a single entry of 15.
        return (collected, call.Give(call.Me, [new Reward { ItemId = Wallet.VoziId, Qty = collected.Count * rules.Vozi }], source));
    }

    static bool HasSendsLeft(Call call) => Status(call) is var status && status.SendTotal < status.SendLimit;

    /// <summary>
    /// A YellDay of an earlier date counts as empty.
    /// </summary>
    static List<long> SentToday(Call call) => call.Get<YellDay>(call.Me) is var day && day.Day == call.Today ? day.SentTo : [];

    /// <summary>
    /// A collected yell lasts through the day of its collection. With Days at 3, one sent on the
    /// 1st can be collected on the 1st, 2nd and 3rd, but not on the 4th.
    /// </summary>
    static bool Lasts(Call call, Yell yell) =>
        yell.CollectedOn is { } day ? day == call.Today : call.Today < yell.SentOn.AddDays(call.Rules.Of<YellRules>().Days);
}
