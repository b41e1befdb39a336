/*
 * Serves the tree calls by running methods of Trees inside world.Run. Reading and collecting
 * concern the acting player's own tree, while watering and harvesting first turn the request's
 * code into an owner through OwnerOf. Refusals and rewards are decided in Trees, not here.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The trees in the player's room and in visited ones.</summary>
public sealed class TreeService(World world) : Tree.TreeBase
{
    public override Task<TreeInfoReply> GetTreeInfoV2(Empty request, ServerCallContext context) => GetTreeInfoV3(request, context);

    public override Task<TreeInfoReply> GetTreeInfoV3(Empty request, ServerCallContext context) =>
        world.Run(context, call => new TreeInfoReply { TreeInfo = Trees.Describe(call, call.Me) });

    /// <summary>
    /// The client's From only affects quest counting in Trees.Water; whether the tree takes water
    /// doesn't depend on it.
    /// </summary>
    public override Task<TreeActionReply> WaterV3(TreeActionRequest request, ServerCallContext context) =>
        world.Run(context, call => Trees.Water(call, OwnerOf(call, request), request.From));

    public override Task<TreeActionReply> HarvestV3(TreeActionRequest request, ServerCallContext context) =>
        world.Run(context, call => Trees.Harvest(call, OwnerOf(call, request)));

    public override Task<ReceiveRewardReply> ReceiveRewardFromOtherAction(Empty request, ServerCallContext context) =>
        world.Run(context, Trees.Collect);

    /// <summary>
    /// A request without a code is looked up with an empty text instead of failing on null.
    /// </summary>
    static long OwnerOf(Call call, TreeActionRequest request) => Players.Find(call, request.Mycode?.Mycode ?? "");
}
