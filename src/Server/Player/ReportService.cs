/*
 * Acknowledges error reports and review actions with an empty reply: both go through world.Do with
 * an action that does nothing, and the requests' content is ignored.
 */
namespace Varnel.Ostrel.Server.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Takes the client's reports; nobody reads them here.</summary>
public sealed class ReportService(World world) : Report.ReportBase
{
    public override Task<Empty> ClientErrorReport(ClientErrorRequest request, ServerCallContext context) =>
        world.Do(context, _ => { });

    public override Task<Empty> StoreReviewAction(StoreReviewActionRequest request, ServerCallContext context) =>
        world.Do(context, _ => { });
}
