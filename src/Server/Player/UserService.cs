/*
 * Answers the client's questions about the signed-in player's standing. Both methods work through
 * the Call that World.Run passes them, and both take the limits from Limits.Of, so the full reply
 * and the short one follow the same rule.
 */
namespace Varnel.Ostrel.Server.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>The signed-in player's level, energy and limits.</summary>
public sealed class UserService(World world) : User.UserBase
{
    public override Task<UserInfoReply> GetUserInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // Level and energy are both worked out from this one Growth document.
        var growth = call.Get<Growth>(call.Me);
        return call.Gather(call.Me, new UserInfoReply
        {
            LevelInfo = call.LevelOf(growth),
            Energy = call.EnergyOf(growth),
            TreeInfo = Trees.Describe(call, call.Me),
            UserMaxCount = Limits.Of(call, call.Me),
            SubscriptionInfo = Pass.Describe(call),
        });
    });

    public override Task<UserMaxCountInfo> GetUserMaxCountInfo(Empty request, ServerCallContext context) =>
        world.Run(context, call => Limits.Of(call, call.Me));
}
