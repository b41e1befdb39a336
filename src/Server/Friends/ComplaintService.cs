/*
 * Keeps one report for each pair of reporter and reported player, so a repeated report overwrites
 * the reason and time of the one before. The checks come before the edit, and a refusal leaves the
 * earlier report as it was.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Takes reports of other players.</summary>
public sealed class ComplaintService(World world) : Proto.Block.Report.ReportBase
{
    public override Task<Empty> Report(Proto.Block.ReportRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var other = Players.FindAnyone(call, request.MycodeRequest?.Mycode ?? "");
        if (other == call.Me) throw new Refusal("自分を通報することはできません。");
        // An enum field can arrive with a number that has no name, hence IsDefined.
        if (request.ReportReason == ReportReasonType.None || !Enum.IsDefined(request.ReportReason)) throw new Refusal("通報する理由を選んでください。");

        var complaint = call.Edit<Complaint>(call.Me, $"{other}");
        complaint.Reason = request.ReportReason;
        complaint.At = call.Now;
    });
}
