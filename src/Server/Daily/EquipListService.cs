/*
 * Finds the player by the code in the request, reads their stored outfits and room layout, and
 * answers with three lists of item ids: one for each outfit with its perfume, and one for the
 * room.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>What another player wears and has placed.</summary>
public sealed class EquipListService(World world) : EquipList.EquipListBase
{
    public override Task<EquippedItemListReply> List(ItemListRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var player = Players.Find(call, request.Mycode);
        var outfits = call.Get<Outfits>(player);
        return new EquippedItemListReply
        {
            ItemListPelorin1 = { Known(call, outfits.First.WornIds().Append(outfits.First.PerfumeId)) },
            ItemListPelorin2 = { Known(call, outfits.Second.WornIds().Append(outfits.Second.PerfumeId)) },
            ItemListPot = { Known(call, call.Get<RoomLayout>(player).Items.Select(item => item.ItemId)) },
        };
    });

    /// <summary>
    /// Drops ids that the content doesn't have but keeps duplicates, so an item placed twice is
    /// listed twice.
    /// </summary>
    static IEnumerable<string> Known(Call call, IEnumerable<string> ids) => ids.Where(call.Content.Items.ContainsKey);
}
