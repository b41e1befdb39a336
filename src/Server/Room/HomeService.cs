namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.World;

/// <summary>What the home hub asks for at each arrival.</summary>
public sealed class HomeService(World world) : Home.HomeBase
{
    public override Task<MyHomeInfoReply> GetMyHomeInfo(Empty request, ServerCallContext context) =>
        world.Run(context, call => new MyHomeInfoReply { Notice = call.Get<Notices>(call.Me).ListAt(call.Now) });
}
