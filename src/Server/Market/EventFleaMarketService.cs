namespace Varnel.Ostrel.Server.Market;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Server.World;

/// <summary>The players' stalls. The note board's editor asks for the own one, also outside the event.</summary>
public sealed class EventFleaMarketService(World world) : EventFleaMarket.EventFleaMarketBase
{
    // TODO(Fleamarket): the items on sale in the own stall while the event runs
    public override Task<FleaMarketOnSaleInfoReply> GetOnSaleInfo(Empty request, ServerCallContext context) =>
        world.Run(context, _ => new FleaMarketOnSaleInfoReply());

    // TODO(Fleamarket): the stall of this player while the event runs; an empty code means the own one
    public override Task<FleaMarketStoreInfo> GetStoreDetail(MycodeRequest request, ServerCallContext context) =>
        world.Run<FleaMarketStoreInfo>(context, _ => throw new Refusal("ビヴァルズマルシェは開催されていません。"));
}
