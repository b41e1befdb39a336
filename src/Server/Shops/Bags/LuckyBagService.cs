/*
 * Answers the three lucky bag requests by finding the shop's run anew inside world.Run and leaving
 * the rules to BagShopRun. An unknown shop is refused by Find before anything else happens.
 */
namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Server.World;

/// <summary>Shows and sells lucky bags.</summary>
public sealed class LuckyBagService(World world) : LuckyBag.LuckyBagBase
{
    public override Task<ShopReply> ShopRequest(ShopId request, ServerCallContext context) =>
        world.Run(context, call => BagShopRun.Find(call, request.ShopId_).Describe());

    public override Task<ShopStockList> StockRequest(ShopId request, ServerCallContext context) => world.Run(context, call =>
    {
        var run = BagShopRun.Find(call, request.ShopId_);
        return new ShopStockList { StockList = { run.Shop.Bags.ToDictionary(bag => bag.Product.LuckyBagId, run.StockOf) } };
    });

    public override Task<BuyReply> BuyRequest(BuyInfo request, ServerCallContext context) => world.Run(context, call =>
    {
        var run = BagShopRun.Find(call, request.ShopId);
        // BagOf looks among this shop's bags, so a bag id of another shop is refused before Buy.
        return run.Buy(run.BagOf(request.LuckyBagId), request.Price, request.UseBreachTicket);
    });
}
