namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.World;

/// <summary>The banners of the home hub.</summary>
public sealed class ActiveMenuService(World world) : ActiveMenu.ActiveMenuBase
{
    public override Task<ActiveMenuListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => new ActiveMenuListReply
        {
            ActiveMenuList = { call.Calendar.Running<ActiveMenuList>().Select(banner => banner.Entry) },
        });
}
