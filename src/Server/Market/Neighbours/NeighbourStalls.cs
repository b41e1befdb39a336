namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Neighbours lay out new goods on most days, from the themes that they like. It happens when somebody first looks, and follows from
/// the neighbour and the date alone. Their goods come from other towns, not out of their bags. A stall keeps its name, but not its call.
/// </summary>
static class NeighbourStalls
{
    const int LeastGoods = 6, PriceStep = 5, DaysRemembered = 7;
    const double SoldShare = 0.15, Cheapest = 0.9, Dearest = 1.5;

    /// <summary>Each neighbour's days take turns in this order.</summary>
    static readonly Kind[] kinds = [Kind.Open, Kind.Open, Kind.Open, Kind.Open, Kind.SoldOut, Kind.Open, Kind.Closed, Kind.None];

    enum Kind { None, Open, SoldOut, Closed }

    /// <summary>Does nothing for a real player, or a second time in a day.</summary>
    public static void Restock(Call call)
    {
        if (call.Find<Neighbour>(call.Me) is not { } keeper || call.Get<Stall>(call.Me).StockedOn == call.Today) return;

        var rules = call.Rules.Of<MarketRules>();
        var interiors = Stalls.Terms(call).InteriorDetailList;
        var stall = call.Edit<Stall>(call.Me);
        stall.Title = string.Format(rules.Signs[keeper.Number % rules.Signs.Count].Title, keeper.Character.Nickname);
        stall.Message = rules.Signs[(keeper.Number + call.Today.DayNumber) % rules.Signs.Count].Message;
        stall.InteriorId = interiors[keeper.Number % interiors.Count].InteriorId;
        stall.Listings = [.. LayOut(call, keeper, call.Today)];
        stall.StockedOn = stall.LastSaleOn = call.Today;
        stall.SalesThatDay = KindOn(call.Today, keeper) == Kind.Closed ? rules.SalesADay : 0;
        Selling.Claim(call);
    }

    /// <summary>The prices at which an item has lately been sold at the neighbours' stalls.</summary>
    public static IEnumerable<int> PricesPaid(Call call, string itemId) =>
        from keeper in Neighbours.All(call)
        from daysAgo in Enumerable.Range(0, DaysRemembered)
        from listing in LayOut(call, keeper, call.Today.AddDays(-daysAgo))
        where listing.IsSold && listing.ItemId == itemId
        select listing.Price;

    static Kind KindOn(DateOnly day, Neighbour keeper) => kinds[(keeper.Number + day.DayNumber) % kinds.Length];

    static IEnumerable<Listing> LayOut(Call call, Neighbour keeper, DateOnly day)
    {
        var kind = KindOn(day, keeper);
        if (kind == Kind.None) return [];

        var random = new Random(day.DayNumber * 1000 + keeper.Number);
        var goods = keeper.Character.Taste.SelectMany(theme => call.Content.Get<ItemTheme>(theme).ItemIdList)
            .Select(id => call.Content.Items.GetValueOrDefault(id)).OfType<ClientItemMst>()
            .Where(item => Selling.IsSaleable(item) && item.StartAt <= Time.StartOf(day)).ToArray();
        random.Shuffle(goods);
        var rules = call.Rules.Of<MarketRules>();
        return goods.Take(random.Next(LeastGoods, Stalls.Terms(call).MaxItemCount + 1)).Select((item, place) => new Listing
        {
            Id = $"{day.DayNumber}-{place}",
            ItemId = item.Id,
            Price = (int)(rules.PriceOf(item).Fair * double.Lerp(Cheapest, Dearest, random.NextDouble())) / PriceStep * PriceStep,
            IsSold = kind == Kind.SoldOut || place > 1 && random.NextDouble() < SoldShare,
        });
    }
}
