/*
 * Answers both tree queries with the acting player's own tree as Trees.Describe gives it. V2
 * forwards to V3, so the two can't drift apart.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The tree in the player's room.</summary>
public sealed class TreeService(World world) : Tree.TreeBase
{
    public override Task<TreeInfoReply> GetTreeInfoV2(Empty request, ServerCallContext context) => GetTreeInfoV3(request, context);

    public override Task<TreeInfoReply> GetTreeInfoV3(Empty request, ServerCallContext context) =>
        world.Run(context, call => new TreeInfoReply { TreeInfo = Trees.Describe(call, call.Me) });
}
