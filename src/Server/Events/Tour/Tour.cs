/*
 * Works out where a player stands in a season pass from one progress document, kept per player and
 * start of the run, so that each run begins afresh. Only the sum of points is stored; the level,
 * the rest towards the next one and the due rewards are derived from it on every read. Earn
 * doesn't add points itself: it gives the season's exp item, and TourHooks.Gained turns that kind
 * of item into points through AddPoints.
 */
namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;
using RouteType = Varnel.Ostrel.Proto.BivarsTourObtainExpRouteType;

/// <summary>The running season pass, as the acting player has it.</summary>
public sealed class Tour(Call call, SeasonPass season, Period period)
{
    static readonly Source source = new("ビヴァルズツアー");

    public bool HasPass => Progress.HasPass;
    public float ExpRatio => Progress.HasExpUp ? season.Info.ExpUpRatio : 1;

    TourProgress Progress => call.Get<TourProgress>(call.Me, $"{period.Start}");
    int TopLevel => season.Info.RewardList.Count;
    /// <summary>
    /// Levels start at 1 and cost the same each. With 100 points per level and 30 levels, 250
    /// points give 1 + 2 = 3, and 2900 or more stay at 30.
    /// </summary>
    int Level => Math.Min(TopLevel, 1 + Progress.Points / season.PointsPerLevel);

    /// <summary>
    /// With 100 points per level, 250 points show as 50 of 100. At the top both numbers stay 0,
    /// since no level follows.
    /// </summary>
    LevelInfo LevelInfo => Level == TopLevel
        ? new() { Level = Level }
        : new() { Level = Level, Exp = Progress.Points % season.PointsPerLevel, NeedExp = season.PointsPerLevel };

    /// <summary>
    /// Take(Level) needs the reward list in order of level, beginning with 1. Free and premium
    /// rewards have marks of their own: a player at level 5 who has claimed all free ones and then
    /// buys the pass still gets the premium ones of levels 1 to 5.
    /// </summary>
    IEnumerable<Reward> Due => season.Info.RewardList.Take(Level).SelectMany(level => Enumerable.Concat(
        level.Level > Progress.ClaimedFree ? level.FreeRewardList.Items : [],
        HasPass && level.Level > Progress.ClaimedPremium ? level.PremiumRewardList.Items : []));

    /// <summary>Null between the runs, and for neighbours, who don't travel.</summary>
    public static Tour? Current(Call call) => Neighbours.IsOne(call, call.Me)
        ? null
        : call.Calendar.Running<SeasonPass>().Select(run => new Tour(call, run.Entry, run.Period)).FirstOrDefault();

    /// <summary>The run at an earlier moment, which may be over.</summary>
    public static Tour? At(Call call, SeasonPass season, long time) =>
        new Calendar(call.Content, time).Current(season) is { } period ? new(call, season, period) : null;

    public static Tour Find(Call call) => Current(call) ?? throw new Refusal("ツアーは終了しました。");

    /// <summary>Whether the tour of that day has the item.</summary>
    public static bool Brings(Call call, DateOnly day, string itemId) => new Calendar(call.Content, Time.StartOf(day)).Running<SeasonPass>()
        .SelectMany(run => run.Entry.Info.RewardList)
        .SelectMany(level => level.FreeRewardList.Items.Concat(level.PremiumRewardList.Items)).Any(reward => reward.ItemId == itemId);

    /// <summary>
    /// Only the same instance counts, not a copy with equal values.
    /// </summary>
    public bool IsRunOf(SeasonPass entry) => ReferenceEquals(entry, season);

    public BivarsTourInfo Describe()
    {
        // The copy constructor clones the message, so the player's dates and claim marks below
        // don't get into the season's shared content.
        var info = new BivarsTourInfo(season.Info)
        {
            StartDate = period.Start,
            EndDate = period.End,
            Purchased = HasPass,
            LevelInfo = LevelInfo,
            PassProductInfo = TourHooks.PassOf(call, season).Direct,
            CanClaimReward = Due.Any(),
        };
        foreach (var level in info.RewardList)
        {
            level.ClaimedFree = level.Level <= Progress.ClaimedFree;
            level.ClaimedPremium = level.Level <= Progress.ClaimedPremium;
        }
        return info;
    }

    public BivarsTourClaimRewardReply Claim()
    {
        // The list must be made before the marks are raised: Due is evaluated anew on each read
        // and would then come out empty.
        var due = Due.ToList();
        if (due.Count == 0) throw new Refusal("受け取れるごほうびはありません。");

        var progress = Edit();
        progress.ClaimedFree = Level;
        if (HasPass) progress.ClaimedPremium = Level;
        // The members are set in this order, so the tour is described as it stands after the
        // rewards were given.
        return new() { RewardList = new RewardList { Items = { call.Give(call.Me, due, source) } }, EventInfo = Describe() };
    }

    /// <summary>
    /// Nothing more can be claimed if the run has ended before the payment came, or ends while the purchase's presentation still plays.
    /// So the pass's rewards are sent.
    /// </summary>
    public void AddPass()
    {
        var progress = Edit();
        progress.HasPass = true;
        // With more than a minute left, the premium rewards simply become due and the player
        // claims them.
        if (call.Now < period.End - Time.Minute) return;

        // Begins at the first level, as nothing premium can be claimed without the pass. Equal
        // items are merged: 5 at level 2 and 10 at level 4 go out as one reward of 15.
        var missed = season.Info.RewardList.Take(Level).SelectMany(level => level.PremiumRewardList.Items)
            .GroupBy(reward => reward.ItemId, (id, same) => new Reward { ItemId = id, Qty = same.Sum(reward => reward.Qty) });
        GiftBox.Put(call, call.Me, missed, season.PassName, "終了したツアーのごほうびです");
        // The run may have a moment left, in which Claim would otherwise hand out the same rewards
        // again.
        progress.ClaimedPremium = Level;
    }

    /// <summary>The ways that are open now; none at the top level, where no more points come.</summary>
    public IEnumerable<BivarsTourObtainExpRouteInfo> Routes() =>
        from route in season.Routes
        let run = route.Type switch
        {
            RouteType.ObtainTypeEventTicket or RouteType.ObtainTypeCampEvent =>
                TicketEvent.Current(call) is { } running && running.Route == route.Type ? running.Period : null,
            RouteType.ObtainTypeSpecialQuest => call.Calendar.Running<QuestSet>()
                .Where(set => set.Entry.Category == QuestCategory.Special).Select(set => set.Period).FirstOrDefault(),
            _ => period,
        }
        where run is not null && Level < TopLevel
        select new BivarsTourObtainExpRouteInfo
        {
            // Only ways with an open run get here. Each ends with its own event or with the tour,
            // whichever comes first.
            Type = route.Type,
            ItemId = season.Info.ExpItemId,
            Qty = route.Points,
            Body = $"{route.Body}（今日 {TimesToday(route.Type)}/{route.TimesADay}回）",
            EndDate = Math.Min(run.End, period.End),
            IsGet = TimesToday(route.Type) >= route.TimesADay,
        };

    /// <summary>Books the points of a deed, unless it has been done often enough today.</summary>
    public List<Reward> Earn(RouteType type)
    {
        if (season.Routes.FirstOrDefault(route => route.Type == type) is not { } way || TimesToday(type) >= way.TimesADay) return [];
        // At the top the deed isn't even counted.
        if (Level == TopLevel) return [];

        var progress = Edit();
        // Yesterday's counts must go before EarnedOn moves on, or they would pass for today's:
        // after 3 waterings yesterday, the first of today would be the fourth.
        if (progress.EarnedOn != call.Today) progress.Earned.Clear();
        progress.EarnedOn = call.Today;
        progress.Earned[type] = TimesToday(type) + 1;
        return call.Give(call.Me, [new Reward { ItemId = season.Info.ExpItemId, Qty = way.Points }], source);
    }

    /// <summary>Adds the points of a watering or harvest to its reply.</summary>
    public void DropPoints(TreeActionReply reply)
    {
        // A snapshot from before Earn, so that the reply can show the step from the old level to
        // the new one.
        var before = LevelInfo;
        if (Earn(RouteType.ObtainTypeWatering) is not [var points]) return;

        reply.HiddenRewardList.Add(points);
        reply.HiddenRewardOptionInfoList.Add(new HiddenRewardOptionInfo
        {
            ItemId = points.ItemId,
            BeforeQty = before.Exp,
            BeforeLevel = before.Level,
            AfterLevel = Level,
            NeedExp = LevelInfo.NeedExp,
        });
    }

    internal void AddPoints(int points)
    {
        // The points may grow beyond the top, but Level is capped, so no notice comes there any
        // more. Several levels gained at once raise a single one.
        var before = Level;
        Edit().Points += points;
        if (Level > before) call.Notify(call.Me, NoticeKey.BivarsTourLevelUp, until: period.End);
    }

    /// <summary>
    /// The key must be the one that Progress reads by, or changes would go to another document.
    /// </summary>
    internal TourProgress Edit() => call.Edit<TourProgress>(call.Me, $"{period.Start}");

    /// <summary>
    /// Counts of an earlier day read as 0 without being cleared, so reading needs no edit.
    /// </summary>
    int TimesToday(RouteType type) => Progress.EarnedOn == call.Today ? Progress.Earned.GetValueOrDefault(type) : 0;
}
