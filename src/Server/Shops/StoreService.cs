/*
 * Serves the store tabs: the special shop's list, the Zorido stores, one store's detail and stock,
 * purchases, and the search through ended stores. The special shop's entries are gathered from the
 * reply fillers and sorted by Limited, which both its own tab and IsOpen use. Calls about a single
 * store find its StoreRun first, and purchases go to StorePurchases.
 */
namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Server.World;

/// <summary>
/// The stores' tabs. Bags, stores and events enter the special shop's lists as an <see cref="IReplyFiller{T}"/> of
/// <see cref="StoreListReply"/>, and with all their ended runs of <see cref="HistoricalStoreListReply"/>.
/// </summary>
public sealed class StoreService(World world) : Proto.Store.Store.StoreBase
{
    /// <summary>
    /// The position in this array is the sort rank. A type that is missing here gets -1 from
    /// IndexOf and so comes before the listed ones.
    /// </summary>
    static readonly StoreType[] displayOrder =
    [
        StoreType.LuckyBag, StoreType.LuckyBagQuenlow, StoreType.LuckyBagChoice, StoreType.BrandStore, StoreType.BrandStoreCart,
        StoreType.BrandStoreSingle, StoreType.EventTicketLottery, StoreType.CampEvent, StoreType.ReproductGachaEvent,
    ];

    /// <summary>
    /// An announced store, whose start is still ahead, does not make the shop count as open.
    /// </summary>
    public static bool IsOpen(Call call) => Limited(call).ShopInfoList.Any(store => store.StartDate <= call.Now);

    public override Task<StoreListReply> GetLimitedStoreList(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var reply = Limited(call);
        // Without a premium opening among the listed stores, the reply goes out with its premium
        // fields unset.
        if (PremiumOpenings.Among(call, reply.ShopInfoList) is not { } opening) return reply;

        reply.HasPremiumOpen = true;
        reply.PremiumOpenInfo = PremiumOpenings.Describe(call, opening);
        return reply;
    });

    public override Task<StoreListReply> GetZoridoStoreListV2(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // The latest start comes first. Among equal starts the default store leads, since true
        // sorts before false in descending order.
        var stores = StoreRun.Latest(call).Where(run => run.IsOpen && run.IsZorido)
            .OrderByDescending(run => run.Period.Start)
            .ThenByDescending(run => run.Id == call.Rules.Settings.StoreSetting.DefaultZoridoStoreId);
        return new StoreListReply { ShopInfoList = { stores.SelectMany(run => run.Entrances()) }, VoziShopIsOpen = IsOpen(call) };
    });

    public override Task<StoreDetailReply> GetDetail(StoreGetRequest request, ServerCallContext context) => world.Run(context, call =>
        StoreRun.Find(call, request.StoreId).Detail());

    public override Task<StockInfoList> GetStockedInfo(StoreGetRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var run = StoreRun.Find(call, request.StoreId);
        // Attract runs before the stocks are read, so whatever it changes is already in the reply.
        StoreCustomer.Attract(call, run);
        return run.Stocks();
    });

    public override Task<StoreBuyReply> Buy(StoreBuyRequest request, ServerCallContext context) => world.Run(context, call =>
        StorePurchases.Buy(call, request.BuyInfoList, request.BuyPrice));

    public override Task<HistoricalStoreListReply> GetHistoricalLimitedStoreList(StoreQueryRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // The fillers supply every ended run, and Search then filters, sorts and cuts out the
            // page.
            var ended = call.Gather(call.Me, new HistoricalStoreListReply()).ShopInfoList;
            var (stores, next) = ThemeLists.Search(call, request, ended, store => (store.Name, store.StartDate));
            return new HistoricalStoreListReply { ShopInfoList = { stores }, NextOffset = next };
        });

    /// <summary>What is announced stands first.</summary>
    static StoreListReply Limited(Call call)
    {
        var reply = call.Gather(call.Me, new StoreListReply());
        // ToList must run before Clear, because the query is lazy and would otherwise read the
        // emptied list.
        var stores = reply.ShopInfoList
            .OrderByDescending(store => store.StartDate > call.Now).ThenBy(store => Array.IndexOf(displayOrder, store.Type)).ToList();
        reply.ShopInfoList.Clear();
        reply.ShopInfoList.AddRange(stores);
        return reply;
    }
}
