/*
 * Takes items from the acting player and pays for them in Zorido with a single reward. Rows are
 * checked and taken in turn, so a refusal at a later row comes after earlier ones were taken. All
 * or nothing therefore depends on world.Run undoing the call when it throws.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>Buys spare copies back for Zorido: all of a request, or none.</summary>
public sealed class RecycleService(World world) : Recycle.RecycleBase
{
    public override Task<RewardList> Sell(RecycleSellRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var sold = request.ItemList;
        // An item named in two rows is refused like an empty list, before anything is taken.
        if (sold.Count == 0 || sold.DistinctBy(row => row.ItemId).Count() != sold.Count)
            throw new Refusal("リサイクルするアイテムを選びなおしてください。");

        var zorido = 0;
        foreach (var row in sold)
        {
            var item = call.Item(row.ItemId);
            if (!item.IsRecycle) throw new Refusal("リサイクル出来ないアイテムです。");

            call.Take(call.Me, item.Id, row.Qty, Source.Recycle);
            // Throws on overflow rather than paying a wrapped sum; 3 copies at 20 add 60.
            zorido = checked(zorido + row.Qty * PriceOf(call.Rules.Settings.RecycleSetting, item));
        }

        var source = Source.Recycle with { Detail = $"{sold.Sum(row => row.Qty)}点のアイテムをリサイクルしました" };
        return new RewardList { Items = { call.Give(call.Me, [new Reward { ItemId = Wallet.ZoridoId, Qty = zorido }], source) } };
    });

    /// <summary>
    /// A price for the item itself wins over the one for its rarity; with neither, it brings 0.
    /// </summary>
    static int PriceOf(RecycleSetting prices, ClientItemMst item) =>
        prices.ItemPriceList.FirstOrDefault(price => price.ItemId == item.Id)?.Zorido
        ?? prices.RarityPriceList.FirstOrDefault(price => price.Rarity == item.Rarity)?.Zorido
        ?? 0;
}
