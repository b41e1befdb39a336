namespace Varnel.Ostrel.Server.Tests;

using Grpc.Core;
using Varnel.Ostrel.Proto;

/// <summary>A signed-in player and the connection that carries the token.</summary>
sealed record TestPlayer(SignInReply SignIn, CallInvoker Connection)
{
    public long Id => (long)SignIn.Mid;
}
