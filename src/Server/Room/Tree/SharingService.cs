/*
 * Hands each sharing call to Trips, which holds the rules and the state, with the Call that
 * world.Run supplies for the acting player.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Fruit that players pass on to each other.</summary>
public sealed class SharingService(World world) : Sharing.SharingBase
{
    /// <summary>
    /// Not a pure read: after the clock was set back, Describe may store an earlier return time and
    /// post a notice.
    /// </summary>
    public override Task<SharingFruitStatus> GetSharingFruitStatus(Empty request, ServerCallContext context) =>
        world.Run(context, Trips.Describe);

    public override Task<SharingFruitStatus> PassFruit(PassFruitRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // Passing sends the avatars out, so the status must be described afterwards to carry the
        // new return time.
        Trips.Pass(call, request.ItemId, request.Anonymous);
        return Trips.Describe(call);
    });

    public override Task<TakeFruitReply> TakeFruit(Empty request, ServerCallContext context) => world.Run(context, Trips.Take);
}
