/*
 * Hands out and replaces what the two avatars wear, with the rules for a change left to Equipment.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What the avatars wear.</summary>
public sealed class FashionService(World world) : Fashion.FashionBase
{
    public override Task<CoordinateBundle> GetCoordinate(Empty request, ServerCallContext context) =>
        world.Run(context, call => call.Get<Outfits>(call.Me).ToBundle());

    public override Task<Empty> UpdateCoordinateV2(CoordinateParameter request, ServerCallContext context) => world.Do(context, call =>
    {
        // Has to come before Dress, since it compares the request with the outfits still stored.
        // Afterwards nothing would look newly shared.
        Equipment.CheckCopies(call, request);
        Equipment.Dress(call, request);
    });
}
