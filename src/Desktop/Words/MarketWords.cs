namespace Desktop;

using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Words for the flea market. Neighbours are named as in <c>content/world/neighbours</c>.</summary>
static class MarketWords
{
    /// <summary>Goes to this neighbour's stall.</summary>
    [Word("stall")]
    static void Stall(Drive drive, string name)
    {
        var mycode = "";
        drive.AsPlayer(call => mycode = call.Describe(Neighbours.Named(call, name)).Mycode);
        drive.Provider.TemporaryData.Add(TemporaryKey.SchemeParameter, $"mycode={mycode},visit=random");
        drive.Provider.SceneHandler.LoadScene(SceneType.FleaMarket);
    }

    /// <summary>The player gets two of each item, and lists one at its fair price.</summary>
    [Word("onsale", Reloads = true)]
    static void OnSale(Drive drive, string ids) => drive.AsPlayer(call =>
    {
        call.Edit<Stall>(call.Me).IsSetUp = true;
        foreach (var id in ids.Split(' '))
        {
            call.Give(call.Me, [new Reward { ItemId = id, Qty = 2 }], Source.Other);
            Selling.List(call, id, call.Rules.Of<MarketRules>().PriceOf(call.Item(id)).Fair);
        }
    });

    /// <summary>A customer buys the first so many goods at the player's stall, or at that of the neighbour named next.</summary>
    [Word("customer")]
    static void Customer(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var words = rest.Split(' ');
        var keeper = words is [_, var name] ? Neighbours.Named(call, name) : call.Me;
        var customer = call.As(Neighbours.Named(call, "komugi"));
        foreach (var listing in Stalls.Of(call, keeper).Unsold().Take(int.Parse(words[0])).ToList())
            Buying.Buy(customer, keeper, listing.Id, listing.Price);
    });
}
