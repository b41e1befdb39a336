namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Server.World;

/// <summary>One attempt to buy, under its charge number.</summary>
public sealed class Charge : Document
{
    public string Product { get; set; } = "";
    public int Price { get; set; }
    public int AgeTier { get; set; }
    public List<Reward> Goods { get; set; } = [];
    public long TakenAt { get; set; }

    /// <summary>The player will pay later.</summary>
    public bool IsOnHold { get; set; }

    /// <summary>What the shop showed, since an increase may end before the payment. Null if that wasn't noted.</summary>
    public int? FreeVozi { get; set; }

    /// <summary>The store's order that has paid it.</summary>
    public string OrderId { get; set; } = "";
    public long CreditedAt { get; set; }

    /// <summary>What it has brought; null until it is credited.</summary>
    public StartChargeRes? Answer { get; set; }

    /// <summary>The client has said that it has the answer.</summary>
    public bool IsComplete { get; set; }

    /// <summary>The player's credited purchases of a time.</summary>
    public static IEnumerable<Charge> Credited(Call call, long since = 0, long until = long.MaxValue) =>
        call.All<Charge>(call.Me).Where(charge => charge.Answer is not null && since <= charge.CreditedAt && charge.CreditedAt < until);

    /// <summary>The player's purchases of this month that are still to be paid.</summary>
    public static IEnumerable<Charge> OnHold(Call call) =>
        call.All<Charge>(call.Me).Where(charge => charge is { IsOnHold: true, Answer: null } && charge.TakenAt >= MonthBonus.Start(call));
}
