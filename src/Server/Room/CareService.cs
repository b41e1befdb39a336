namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The avatars' needs.</summary>
public sealed class CareService(World world) : Care.CareBase
{
    public override Task<InfoReplyV2> InfoV2(Empty request, ServerCallContext context) =>
        world.Run(context, call => new InfoReplyV2 { CareList = { call.Rules.Care.FirstNeeds }, NextCareTime = call.Now });
}
