namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Server.World;
using Kind = Varnel.Ostrel.Proto.Content.VoziSection.Types.Kind;

/// <summary>What the Vozi shop's sections sell to a player: when, how often, and with how many Vozi.</summary>
public sealed class VoziWares : IWareSource, IReplyFiller<MyHomeInfoReply>
{
    public IEnumerable<Ware> Wares(Call call) =>
        call.Content.All<VoziSection>().SelectMany(section => section.Products, (section, product) => WareOf(call, section, product));

    /// <summary>Opens the limited sections that the player has grown into, and greets with each while it runs until it has been seen.</summary>
    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        var level = call.Get<Growth>(player).Level;
        foreach (var section in call.Content.All<VoziSection>().Where(section => section.Kind == Kind.Limited && section.Level <= level))
        {
            var offers = call.Get<LimitedOffers>(player);
            if (!offers.OpenedAt.ContainsKey(section.Id)) call.Edit(offers).OpenedAt[section.Id] = call.Now;
            var isOnSale = section.Products.Any(product => WareOf(call, section, product).Obstacle == null);
            if (call.Options.Popups && isOnSale && !offers.Seen.Contains(section.Id))
                reply.ShopInfoList.Add(LimitedOffers.Greeting(call, section));
        }
    }

    /// <summary>The run of a section for the acting player; null while it is closed.</summary>
    public static Period? RunOf(Call call, VoziSection section) => section.Kind switch
    {
        Kind.Limited => call.Get<LimitedOffers>(call.Me).OpenedAt.TryGetValue(section.Id, out var start)
            && start + section.Hours * Time.Hour is var end && call.Now < end
                ? new Period(start, end, Round: 0)
                : null,
        Kind.ExclusiveTickets => call.Calendar.Running<GachaTheme>()
            .FirstOrDefault(run => run.Entry.Detail.ExclusiveTicketId == section.Products[0].Rewards[0].ItemId).Period,
        _ => call.Calendar.Current(section),
    };

    /// <summary>The end of the last running sale of an item; 0 if there is none.</summary>
    public static long SaleEnd(Call call, string itemId) => call.Content.All<VoziSection>()
        .Where(section => section.Products.Any(product => product.Rewards.Any(reward => reward.ItemId == itemId)))
        .Select(section => RunOf(call, section)?.End ?? 0).Append(0).Max();

    public static int Remaining(Call call, VoziProduct product, Period run)
    {
        // A payment that comes late doesn't take the next period's offer away.
        var bought = Charge.Credited(call).Count(charge => charge.Product == product.Id && IsInPeriod(charge.TakenAt));
        return Math.Max(0, product.Limit - bought);

        bool IsInPeriod(long time) => product.Reset switch
        {
            PackLimitCountResetType.Daily => Time.DayOf(time) == call.Today,
            PackLimitCountResetType.Week => Time.WeekOf(Time.DayOf(time)) == Time.WeekOf(call.Today),
            PackLimitCountResetType.Month => Time.MonthOf(Time.DayOf(time)) == Time.MonthOf(call.Today),
            _ => run.Start <= time && time < run.End,
        };
    }

    /// <summary>A player's very first main product is doubled; a month's first may grow by the last month's bonus.</summary>
    public static (IncreaseType Type, decimal Percent) IncreaseOf(Call call, VoziSection main)
    {
        var bought = Charge.Credited(call).Concat(Charge.OnHold(call))
            .Where(charge => main.Products.Any(product => product.Id == charge.Product)).ToList();
        if (bought.Count == 0) return (IncreaseType.IncreaseDouble, 100);

        var isEarly = call.Today.Day <= call.Rules.Of<MoneyRules>().IncreaseDays;
        var month = Time.MonthOf(call.Today);
        return isEarly && bought.TrueForAll(charge => Time.MonthOf(Time.DayOf(charge.TakenAt)) != month)
            && MonthBonus.Of(call, MonthBonusType.NextMonthVoziIncreasel, monthsAhead: -1) is > 0 and var percent
                ? (IncreaseType.Increase, percent)
                : (IncreaseType.IncreaseNone, 0);
    }

    public static Ware WareOf(Call call, VoziSection section, VoziProduct product)
    {
        var isMain = section.Kind == Kind.Main;
        var percent = isMain ? IncreaseOf(call, section).Percent : 0;
        var isMonthsFirst = Charge.Credited(call, MonthBonus.Start(call), MonthBonus.Start(call, monthsAhead: 1))
            .All(charge => charge.Product != product.Id);
        return new Ware(product.Id, product.Name, product.Price)
        {
            ShopId = section.Id,
            PaidVozi = product.PaidVozi,
            FreeVozi = product.FreeVozi + (int)((product.PaidVozi + product.FreeVozi) * percent / 100),
            PassDays = product.PassDays,
            Goods = product.Rewards,
            SecondHelping = isMonthsFirst ? product.SecondHelping : [],
            Obstacle = RunOf(call, section) switch
            {
                null => Ware.NotOnSale,
                var run when product.Limit > 0 && Remaining(call, product, run) == 0 => "この商品は購入できる回数に達しています",
                _ when Pass.Running(call).Any(pass => pass.Id == product.Id) => "すでに加入しています",
                _ => null,
            },
            OnHold = isMain ? () => EndIncrease(call, section) : null,
            OnSold = isMain ? _ => EndIncrease(call, section) : null,
        };
    }

    /// <summary>An increase is for one purchase, but several charge numbers may have been taken with it.</summary>
    static void EndIncrease(Call call, VoziSection main)
    {
        if (IncreaseOf(call, main).Percent > 0) return;

        foreach (var charge in call.All<Charge>(call.Me).Where(charge => charge is { IsOnHold: false, Answer: null }))
        {
            if (main.Products.FirstOrDefault(product => product.Id == charge.Product) is { } product)
                call.Edit(charge).FreeVozi = product.FreeVozi;
        }
    }
}
