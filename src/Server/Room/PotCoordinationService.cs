namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The player's room.</summary>
public sealed class PotCoordinationService(World world) : PotCoordination.PotCoordinationBase
{
    public override Task<PotEquipItemAndFashionCoordinateReply> GetPotEquipItemAndFashionCoordinate(Empty request, ServerCallContext context) =>
        world.Run(context, call => new PotEquipItemAndFashionCoordinateReply
        {
            Pot = new PotEquipItemInfo { EquipItems = { call.Get<RoomLayout>(call.Me).Items } },
            Fashion = call.Get<Outfits>(call.Me).ToBundle(),
        });
}
