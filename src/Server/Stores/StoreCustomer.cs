namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour drops into a store and buys one thing whose stock is limited, so that players see it move.</summary>
public sealed class StoreCustomer : AgendaEntry
{
    public string StoreId { get; set; } = "";

    /// <summary>Somebody looks at the store: its next customer sets out, unless one is on the way.</summary>
    public static void Attract(Call call, StoreRun run)
    {
        if (!run.IsOpen || call.Now < call.Get<NextCustomer>(0, run.Id).Time || Neighbours.Pick(call, 1) is not [var neighbour]) return;

        var usual = call.Rules.Of<StoreRules>().CustomerSeconds;
        var time = call.Edit<NextCustomer>(0, run.Id).Time = call.Now + call.Random.Next(usual / 2, usual * 3 / 2) * Time.Second;
        call.Later(time, new StoreCustomer { StoreId = run.Id }, neighbour);
    }

    protected internal override void Run(Call call)
    {
        if (StoreRun.Latest(call).FirstOrDefault(run => run.Id == StoreId) is not { IsOpen: true, IsLocked: false } run) return;

        var purse = call.Get<Wallet>(call.Me).Vozi;
        var choices = run.Offers.Where(offer => run.StockOf(offer) > 0 && run.Allows(offer, 1) && offer.Price <= purse).ToList();
        if (choices.Count == 0) return;

        var chosen = call.Random.Pick(choices);
        StorePurchases.Buy(call, [new BuyInfo { ProductId = chosen.ProductId, Count = 1 }], chosen.Price);
    }
}
