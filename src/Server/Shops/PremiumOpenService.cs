namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The wait for stores that are announced.</summary>
public sealed class PremiumOpenService(World world) : PremiumOpen.PremiumOpenBase
{
    /// <summary>Clients ask with every list, also when nothing is announced.</summary>
    // TODO(Stores): an IReplyFiller with the announced opening and its counts
    public override Task<PremiumOpenInfoReply> PremiumOpenRefresh(Empty request, ServerCallContext context) => world.Run(context, call =>
        call.Gather(call.Me, new PremiumOpenInfoReply()));
}
