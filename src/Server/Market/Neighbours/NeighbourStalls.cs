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
    const int LeastGoods = 6, PriceStep = 5;
    const double SoldShare = 0.15, Cheapest = 0.9, Dearest = 1.5;

    /// <summary>Each neighbour's days take turns in this order.</summary>
    static readonly Kind[] kinds = [Kind.Open, Kind.Open, Kind.Open, Kind.Open, Kind.SoldOut, Kind.Open, Kind.Closed, Kind.None];

    enum Kind { None, Open, SoldOut, Closed }

    /// <summary>Does nothing for a real player, or a second time in a day.</summary>
    public static void Restock(Call call)
    {
        if (call.Find<Neighbour>(call.Me) is not { } keeper || call.Get<Stall>(call.Me).StockedOn == call.Today) return;

        var kind = kinds[(keeper.Number + call.Today.DayNumber) % kinds.Length];
        var rules = call.Rules.Of<MarketRules>();
        var interiors = Stalls.Terms(call).InteriorDetailList;
        var stall = call.Edit<Stall>(call.Me);
        stall.Title = string.Format(rules.Signs[keeper.Number % rules.Signs.Count].Title, keeper.Character.Nickname);
        stall.Message = rules.Signs[(keeper.Number + call.Today.DayNumber) % rules.Signs.Count].Message;
        stall.InteriorId = interiors[keeper.Number % interiors.Count].InteriorId;
        stall.Listings = kind == Kind.None ? [] : [.. LayOut(call, keeper, isSoldOut: kind == Kind.SoldOut)];
        stall.StockedOn = stall.LastSaleOn = call.Today;
        stall.SalesThatDay = kind == Kind.Closed ? rules.SalesADay : 0;
        Selling.Claim(call);
    }

    static IEnumerable<Listing> LayOut(Call call, Neighbour keeper, bool isSoldOut)
    {
        var random = new Random(call.Today.DayNumber * 1000 + keeper.Number);
        var goods = keeper.Character.Taste.SelectMany(theme => call.Content.Get<ItemTheme>(theme).ItemIdList)
            .Select(id => call.Content.Items.GetValueOrDefault(id)).OfType<ClientItemMst>()
            .Where(item => Selling.IsSaleable(item) && item.StartAt <= call.Now).ToArray();
        random.Shuffle(goods);
        var rules = call.Rules.Of<MarketRules>();
        return goods.Take(random.Next(LeastGoods, Stalls.Terms(call).MaxItemCount + 1)).Select((item, place) => new Listing
        {
            Id = $"{call.Today.DayNumber}-{place}",
            ItemId = item.Id,
            Price = (int)(rules.PriceOf(item).Fair * double.Lerp(Cheapest, Dearest, random.NextDouble())) / PriceStep * PriceStep,
            IsSold = isSoldOut || place > 1 && random.NextDouble() < SoldShare,
        });
    }
}
