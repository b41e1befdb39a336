namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour looks in at the acting player's stall and buys the best bargains. They keep coming while there are goods.</summary>
/// <remarks>What is cheap sells each day. What is dear waits for a full purse, so a stall earns much the same whatever it offers.</remarks>
sealed class StallCustomer : AgendaEntry
{
    /// <summary>How many times the fair price a customer pays on a generous day, and for what they wish for.</summary>
    const double MostGenerous = 1.6, ForAWish = 3;

    protected internal override bool IsHabit => true;

    /// <summary>The first goods sell soon. A stall that has just sold something waits its turn, so laying out goods one by one gains nothing.</summary>
    public static void Expect(Call call)
    {
        var hasJustSold = call.Today == call.Get<Stall>(call.Me).LastSaleOn;
        Expect(call, hasJustSold ? Interval(call) : call.Rules.Of<MarketRules>().FirstCustomerMinutes * Time.Minute);
    }

    protected internal override void Run(Call call)
    {
        var stall = call.Edit<Stall>(call.Me);
        stall.ExpectsCustomer = false;
        if (Stalls.IsOpen(call, call.Me) && Neighbours.Pick(call, count: 1) is [var customer]) Shop(call.As(customer), stall);
        if (stall.Unsold().Any()) Expect(call, Interval(call));
    }

    static long Interval(Call call) => 7 * Time.Day / call.Rules.Of<MarketRules>().CustomersAWeek;

    static void Expect(Call call, long delay)
    {
        var stall = call.Edit<Stall>(call.Me);
        if (stall.ExpectsCustomer) return;

        stall.ExpectsCustomer = true;
        call.Later(call.Now + delay, new StallCustomer());
    }

    static void Shop(Call call, Stall stall)
    {
        var rules = call.Rules.Of<MarketRules>();
        var wishes = call.Get<ItemMarks>(call.Me).Wishes;
        var generosity = double.Lerp(1, MostGenerous, call.Random.NextDouble());
        var purse = rules.Purse * Math.Max(1, call.Today.DayNumber - stall.LastSaleOn.DayNumber) / call.Random.NextDouble();
        var bargains = stall.Unsold().Where(listing => listing.Price <= purse && Dearness(listing) <= 1)
            .OrderBy(Dearness).ThenByDescending(listing => listing.Price).Take(rules.MostGoodsACustomer).ToList();
        foreach (var listing in bargains.Where(listing => listing.Price <= call.Get<Wallet>(call.Me).Vozi))
        {
            Buying.Buy(call, stall.Owner, listing.Id, listing.Price);
            Neighbours.DropIn(call);
        }

        double Dearness(Listing listing) => listing.Price / Worth(listing.ItemId);

        double Worth(string id) => rules.PriceOf(call.Item(id)).Fair * (wishes.Exists(wish => wish.ItemId == id) ? ForAWish : generosity);
    }
}
