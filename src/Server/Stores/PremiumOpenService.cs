namespace Varnel.Ostrel.Server.Stores;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The wait for stores that are announced.</summary>
public sealed class PremiumOpenService(World world) : PremiumOpen.PremiumOpenBase
{
    /// <summary>Clients ask with every list, also when nothing is announced.</summary>
    public override Task<PremiumOpenInfoReply> PremiumOpenRefresh(Empty request, ServerCallContext context) => world.Run(context, call =>
        call.Gather(call.Me, new PremiumOpenInfoReply()));

    public override Task<PremiumOpenInfoReply> PremiumOpenWait(PremiumOpenWaitParam request, ServerCallContext context) =>
        world.Run(context, call => PremiumOpenings.Wait(call, request.PremiumOpenId, request.StoreId));
}
