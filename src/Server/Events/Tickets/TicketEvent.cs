namespace Varnel.Ostrel.Server.Events;

using Google.Protobuf;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>A week of the lottery or of the camp, as the acting player has it. The two never run together.</summary>
public abstract class TicketEvent(Call call, string kind, TicketDraw draw, Period period)
{
    protected const string IsOver = "イベントは終了しました。";

    public string Id => $"{kind}-{period.Round}";
    public Period Period => period;
    public abstract BivarsTourObtainExpRouteType Route { get; }

    protected Call Call => call;
    protected TicketDraw Draw => draw;
    protected TicketProgress Progress => call.Get<TicketProgress>(call.Me, Id);
    protected Source Source => new(draw.Name);
    protected abstract StoreType StoreType { get; }

    /// <summary>The badge that shows while the player has tickets for a turn.</summary>
    protected abstract NoticeKey Badge { get; }

    /// <summary>Of the next turn, in tickets.</summary>
    protected virtual int Price => draw.Price;

    /// <summary>The ids of all that it can bring.</summary>
    protected virtual IEnumerable<string> Rewards => draw.Tiers.SelectMany(tier => tier.Prizes.ItemList).Select(prize => prize.ItemId);

    public static TicketEvent? Current(Call call) => Running(call, call.Calendar);

    public static T Find<T>(Call call) where T : TicketEvent => Current(call) as T ?? throw new Refusal(IsOver);

    /// <summary>Whether the event of that day has the item.</summary>
    public static bool Brings(Call call, DateOnly day, string itemId) =>
        Running(call, new(call.Content, Time.StartOf(day)))?.Rewards.Contains(itemId) == true;

    public virtual TicketInfo Tickets() => new() { EventId = Id, Ticket = Items.Held(call, draw.TicketItemId), ExpireTime = period.End };

    public Proto.Store.StoreInfo Entrance() => new()
    {
        Type = StoreType,
        Id = kind,
        Name = draw.Name,
        Thumbnail = draw.Thumbnail,
        StartDate = period.Start,
        EndDate = period.End,
        IsLastDay = period.IsLastDay(call.Now),
    };

    public TurnReply Turn(TurnRequest request)
    {
        if (request.EventId != Id) throw new Refusal(IsOver);
        if (request.TicketCount != Price) throw new Refusal("必要なチケットの数が変わりました。\nもう一度お確かめください。");

        Spend(draw.TicketItemId, Price);
        var usedBefore = Progress.UsedTickets;
        Edit().UsedTickets += request.TicketCount;
        Edit().TurnedOn = call.Today;

        var tier = call.Random.Pick(draw.Tiers, tier => tier.Weight).Prizes;
        var reply = new TurnReply
        {
            Rank = tier.Rank,
            Item = Give(call.Random.Pick(tier.ItemList)),
            ChallengeReward = { Reached(usedBefore, Progress.UsedTickets).Select(Give) },
        };
        call.Count(QuestTask.SpEventLotteryTicketTurn);
        Tour.Current(call)?.Earn(Route);
        UpdateBadge();
        return reply;
    }

    /// <summary>Every few waterings and harvests bring a ticket, once the player may enter the special shop.</summary>
    public void DropTicket(TreeActionReply reply)
    {
        var isTooEarly = call.Get<Growth>(call.Me).Level < call.Rules.Settings.SpecialGachaSetting.UnlockLv;
        if (isTooEarly || Neighbours.IsOne(call, call.Me) || ++Edit().TreeActions % draw.TreeActionsPerTicket != 0) return;

        reply.VisibleRewardList.Add(Give(new Reward { ItemId = draw.TicketItemId, Qty = 1 }));
    }

    internal void UpdateBadge()
    {
        if (call.StockOf(draw.TicketItemId) >= Price) call.Notify(call.Me, Badge, until: period.End);
        else call.Withdraw(call.Me, Badge);
    }

    static TicketEvent? Running(Call call, Calendar calendar) =>
        (TicketEvent?)Lottery.Running(call, calendar) ?? Camp.Running(call, calendar);

    /// <summary>The entry whose turn it is in the calendar's present run; null between the runs.</summary>
    protected static (T Entry, Period Period)? OnTurn<T>(Call call, Calendar calendar, string kind) where T : IMessage<T>, new() =>
        calendar.Current(kind) is { } run && call.Content.All<T>() is { Count: > 0 } entries
            ? (entries[run.Round % entries.Count], run)
            : null;

    /// <summary>What is earned on the way from one total of used tickets to another.</summary>
    protected virtual IEnumerable<Reward> Reached(int before, int after) => [];

    protected TicketProgress Edit() => call.Edit<TicketProgress>(call.Me, Id);

    protected Reward Give(Reward reward) => call.Give(call.Me, [reward], Source).Single();

    protected void Spend(string ticketId, int count)
    {
        if (call.StockOf(ticketId) < count) throw new Refusal($"{call.Item(ticketId).Name}が足りません。");
        call.Take(call.Me, ticketId, count, Source);
    }
}
