/*
 * Serves the month's VIP gift over gRPC: announcement, details and choice. Each call runs through
 * world.Run and leaves the rules to Vips, whose refusals end it.
 */
namespace Varnel.Ostrel.Server.Money;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.VipMonth;
using Varnel.Ostrel.Server.World;

/// <summary>The month's VIP gift: what it is, and the player's choice.</summary>
public sealed class VipMonthService(World world) : VipMonth.VipMonthBase
{
    public override Task<VipMonthAnnounceReply> GetAnnounce(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var (gift, run) = Vips.Current(call);
        // Notes today's date only if the gift is due, which keeps WantsAnnouncement false until
        // tomorrow.
        Vips.NoteAnnouncement(call);
        return new VipMonthAnnounceReply
        {
            VipMonthId = Vips.MonthId(call),
            VipItemList = { gift.Items },
            ImageUrl = gift.ImageUrl,
            EndTime = run.End,
        };
    });

    public override Task<VipMonthDetailReply> GetDetail(VipMonthDetailRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // Refuses an id from a past month, a gift already taken or too little bought.
            var (gift, run) = Vips.Waiting(call, request.VipMonthId);
            return new VipMonthDetailReply
            {
                VipMonthId = request.VipMonthId,
                VipItemList = { gift.Items },
                StoryId = gift.StoryId,
                EndTime = run.End,
                MaxSelectNum = gift.MaxSelectNum,
            };
        });

    /// <summary>
    /// Select repeats those checks and wants exactly MaxSelectNum different ids: 1 and 1 count as
    /// one pick and are refused.
    /// </summary>
    public override Task<VipMonthSelectReply> SelectItemDist(VipMonthSelectRequest request, ServerCallContext context) =>
        world.Run(context, call => new VipMonthSelectReply { Rewards = { Vips.Select(call, request.VipMonthId, request.DistIds) } });
}
