namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.World;

/// <summary>
/// The special shop's tab. Bags, stores and events enter its lists as an <see cref="IReplyFiller{T}"/> of
/// <see cref="StoreListReply"/>, and with all their ended runs of <see cref="HistoricalStoreListReply"/>.
/// </summary>
public sealed class StoreService(World world) : Proto.Store.Store.StoreBase
{
    static readonly StoreType[] displayOrder =
    [
        StoreType.LuckyBag, StoreType.LuckyBagQuenlow, StoreType.LuckyBagChoice, StoreType.BrandStore, StoreType.BrandStoreCart,
        StoreType.BrandStoreSingle, StoreType.EventTicketLottery, StoreType.CampEvent, StoreType.ReproductGachaEvent,
    ];

    public static bool IsOpen(Call call) => Limited(call).ShopInfoList.Any(store => store.StartDate <= call.Now);

    public override Task<StoreListReply> GetLimitedStoreList(Empty request, ServerCallContext context) => world.Run(context, Limited);

    // TODO(Stores): list the Zorido stores, and let zoridoStoreStartTime in the settings' rules begin
    public override Task<StoreListReply> GetZoridoStoreListV2(Empty request, ServerCallContext context) => world.Run(context, call =>
        new StoreListReply { VoziShopIsOpen = IsOpen(call) });

    public override Task<HistoricalStoreListReply> GetHistoricalLimitedStoreList(StoreQueryRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var ended = call.Gather(call.Me, new HistoricalStoreListReply()).ShopInfoList;
            var (stores, next) = ThemeLists.Search(call, request, ended, store => (store.Name, store.StartDate));
            return new HistoricalStoreListReply { ShopInfoList = { stores }, NextOffset = next };
        });

    static StoreListReply Limited(Call call)
    {
        var reply = call.Gather(call.Me, new StoreListReply());
        var stores = reply.ShopInfoList.OrderBy(store => Array.IndexOf(displayOrder, store.Type)).ToList();
        reply.ShopInfoList.Clear();
        reply.ShopInfoList.AddRange(stores);
        return reply;
    }
}
