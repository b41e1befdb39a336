namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Loginbonus;
using Varnel.Ostrel.Server.World;

/// <summary>The boards that are stamped each day; there are none yet.</summary>
public sealed class LoginbonusService(World world) : Loginbonus.LoginbonusBase
{
    public override Task<LogboInfoV2Reply> LogboInfoV2(Empty request, ServerCallContext context) => world.Run(context, _ => new LogboInfoV2Reply());
}
