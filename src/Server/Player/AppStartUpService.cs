/*
 * Answers with the server's current time through RunOpen, as sign-up does, so a client can ask
 * before it has an account or a token.
 */
namespace Varnel.Ostrel.Server.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.NoAuth.StartUp;
using Varnel.Ostrel.Server.World;

/// <summary>Sets the client's clock before it signs in.</summary>
public sealed class AppStartUpService(World world) : AppStartUp.AppStartUpBase
{
    public override Task<AppStartUpReply> GetAppStartUpInfo(Empty request, ServerCallContext context) =>
        world.RunOpen(context, request, call => new AppStartUpReply { CurrentTime = call.Now });
}
