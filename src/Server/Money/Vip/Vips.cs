namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>The gift for those who have bought much in a month. Its items, when worn, add to the Vozi that waterings find.</summary>
public sealed class Vips : IReplyFiller<MyHomeInfoReply>
{
    static readonly Source source = new("VIP特典");

    public static string MonthId(Call call) => $"{call.Today.Year}{call.Today.Month:00}";

    public static (VipGift Gift, Period Run) Current(Call call) =>
        call.Calendar.Running<VipGift>().FirstOrDefault() is { Entry: not null } current
            ? current
            : throw new Refusal("今月のVIP特典はありません。");

    /// <summary>Whether the gift of that day's month has the item.</summary>
    public static bool Brings(Call call, DateOnly day, string itemId) => new Calendar(call.Content, Time.StartOf(day)).Running<VipGift>()
        .SelectMany(run => run.Entry.Items).Any(item => item.Reward.ItemId == itemId);

    /// <summary>The month's gift, if it waits for the acting player; a refusal that says why not otherwise.</summary>
    public static (VipGift Gift, Period Run) Waiting(Call call, string monthId)
    {
        if (monthId != MonthId(call)) throw new Refusal("このVIP特典の受け取り期間は\n終了しました。");
        if (call.Get<VipState>(call.Me, monthId).IsTaken) throw new Refusal("今月のVIP特典は受け取り済みです。");

        return IsDue(call)
            ? Current(call)
            : throw new Refusal($"VIP特典は、今月{call.Rules.Of<MoneyRules>().VipYen:#,0}円以上\nご購入いただいた方への贈り物です。");
    }

    /// <summary>Puts the gift into the player's menu, if it is due.</summary>
    public static void Invite(Call call)
    {
        if (IsDue(call)) call.Notify(call.Me, NoticeKey.VipMonth, MonthBonus.Start(call, monthsAhead: 1));
    }

    /// <summary>Whether the gift waits and hasn't been shown today. An arrival may lead elsewhere before it comes to that.</summary>
    public static bool WantsAnnouncement(Call call) =>
        IsDue(call) && call.Get<VipState>(call.Me, MonthId(call)).AnnouncedOn != call.Today;

    public static void NoteAnnouncement(Call call)
    {
        if (IsDue(call)) call.Edit<VipState>(call.Me, MonthId(call)).AnnouncedOn = call.Today;
    }

    public static List<Reward> Select(Call call, string monthId, IReadOnlyList<int> distIds)
    {
        var gift = Waiting(call, monthId).Gift;
        var picks = distIds.Distinct().SelectMany(id => gift.Items.Where(item => item.DistId == id)).ToList();
        if (picks.Count != distIds.Count || picks.Count != gift.MaxSelectNum) throw new Refusal($"{gift.MaxSelectNum}種類お選びください。");

        call.Edit<VipState>(call.Me, monthId).IsTaken = true;
        call.Withdraw(call.Me, NoticeKey.VipMonth);
        return call.Give(call.Me, picks.Select(pick => pick.Reward), source);
    }

    /// <summary>The Vozi that the acting player finds on top, for wearing items of the month's gift.</summary>
    public static int WornBonus(Call call) => call.Rules.Of<MoneyRules>().WornBonus * call.Calendar.Running<VipGift>()
        .SelectMany(run => run.Entry.Items).Select(item => item.Reward.ItemId)
        // Few have any, and looking through outfits and room takes much longer.
        .Where(id => Equipment.Has(call, id)).Sum(id => Equipment.CountOf(call, call.Me, id));

    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        if (call.Calendar.Running<VipGift>().FirstOrDefault() is not { Entry: { } gift, Period: var run }) return;

        reply.VoziBonus = new VoziBonusItemInfo { VoziBonusItemId = { gift.Items.Select(item => item.Reward.ItemId) }, EndTime = run.End };
    }

    static bool IsDue(Call call) =>
        MonthBonus.Total(call) >= call.Rules.Of<MoneyRules>().VipYen && !call.Get<VipState>(call.Me, MonthId(call)).IsTaken;
}
