/*
 * Carries out a purchase for the acting player, who is a neighbour when StoreCustomer calls. Buy
 * finds the run from the first product, checks the run and the shape of the order, and has Reserve
 * book each line before it takes the payment and hands out goods and bonus. Reserve edits the
 * sales before later lines and the payment are checked, so booking none depends on a Refusal
 * undoing the call's edits.
 */
namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>Buying in a store, for players and neighbours alike.</summary>
public static class StorePurchases
{
    const string Unknown = "商品が見つかりませんでした。";

    /// <summary>Books all lines or none. They name no store, so the first one's product tells it.</summary>
    /// <param name="shownPrice">The total that the player has agreed to.</param>
    public static StoreBuyReply Buy(Call call, IReadOnlyList<BuyInfo> lines, int shownPrice)
    {
        // An empty order matches no run and is refused here. Later lines are looked up in this
        // same run, so a product of another store is refused in Reserve.
        var run = StoreRun.Latest(call)
            .FirstOrDefault(run => lines is [var first, ..] && run.Offers.Any(offer => offer.ProductId == first.ProductId))
            ?? throw new Refusal(Unknown);
        if (!run.IsOpen) throw new Refusal("このショップは終了しました。");
        if (run.IsLocked) throw new Refusal("このショップで購入するには招待状が必要です。");
        // This must precede Reserve: it holds counts to 1 or 2, so no zero or negative count
        // reaches the stock.
        if (!FitsKind(run.Store.Detail.StoreType, lines)) throw new Refusal("数を確認してください。");

        var source = Source.Shop with { Detail = run.Store.Detail.Name };
        // ToList makes Reserve run just once per line. The goods are read twice below, and a lazy
        // query would book them again.
        var goods = lines.Select(line => (Offer: Reserve(call, run, line, source), line.Count)).ToList();
        var units = lines.Sum(line => line.Count);
        var tiers = run.Store.Detail.DiscountInfoList;
        // Two units at 500 with a tier of count 2 and rate 10 cost 1000 * 90 / 100 = 900.
        var price = StoreRun.PriceOf(tiers, goods.Sum(good => good.Offer.Price * good.Count), units);
        call.Pay(run.IsZorido ? Wallet.ZoridoId : Wallet.VoziId, price, shownPrice, source);
        call.Count(QuestTask.SpStore, units, details: [run.Id]);
        if (!run.IsZorido) call.Count(QuestTask.SpBrandStore, units, details: [run.Id]);

        var rewards = goods.Select(good => new Reward { ItemId = good.Offer.ItemId, Qty = good.Offer.Qty * good.Count });
        // The bonus needs the last tier's count: with tiers at 2 and 4, three units get a discount
        // but no bonus. Without tiers the comparison is with null, thus false.
        return new StoreBuyReply
        {
            ItemList = { call.Give(call.Me, rewards, source) },
            BonusItemList = { units >= tiers.LastOrDefault()?.Count ? call.Give(call.Me, run.Store.Bonus, source) : [] },
        };
    }

    static bool FitsKind(StoreType kind, IReadOnlyList<BuyInfo> lines) => kind switch
    {
        StoreType.ZoridoStore => lines is [{ Count: 1 }],
        StoreType.BrandStoreSingle => lines is [{ Count: 1 or 2 }],
        _ => lines.All(line => line.Count == 1) && lines.DistinctBy(line => line.ProductId).Count() == lines.Count,
    };

    /// <summary>Takes a line's units out of the stock, or else one breach ticket for them.</summary>
    static StoreOffer Reserve(Call call, StoreRun run, BuyInfo line, Source source)
    {
        var offer = run.Offers.FirstOrDefault(offer => offer.ProductId == line.ProductId) ?? throw new Refusal(Unknown);
        if (offer.Badges > 0 && offer.Badges > BadgeLocks.Count(call)) throw new Refusal("バッジの数が足りません。");
        if (!run.Allows(offer, line.Count)) throw new Refusal("購入できる回数をこえています。");

        var stock = run.StockOf(offer);
        // Unlimited stock is booked too. A ticket is spent only if the stock falls short, and then
        // covers the whole line: with 1 left and 2 wanted, one ticket goes and the 1 stays in
        // stock.
        if (stock is null || stock >= line.Count) call.Edit<StoreSales>(0, run.Key).Add(offer.ProductId, line.Count);
        else if (line.UseBreachTicket) TakeBreachTicket(call, source);
        else throw new Refusal(stock == 0 ? "売り切れの商品があります。" : "在庫が足りません。");

        // The player's own record has the same key as the world's but another owner. The limit is
        // checked against it, so units got with a ticket count as well.
        call.Edit<StoreSales>(call.Me, run.Key).Add(offer.ProductId, line.Count);
        return offer;
    }

    internal static void TakeBreachTicket(Call call, Source source)
    {
        var tickets = call.All<OwnedItem>(call.Me)
            .FirstOrDefault(held => held.Stock > 0 && call.Content.Items.GetValueOrDefault(held.Id)?.Type == ItemType.BreachTicket);
        call.Take(call.Me, tickets?.Id ?? throw new Refusal("おとりおき券が足りません。"), 1, source);
    }
}
