namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The items that the player protects from being given away; hair parts each for themselves.</summary>
public sealed class LockItemListService(World world) : LockItemList.LockItemListBase
{
    public override Task<Empty> Lock(ItemActionRequest request, ServerCallContext context) =>
        world.Do(context, call => ItemMarks.Add(call.Edit<ItemMarks>(call.Me).Locks, call.Item(request.ItemId).Id, call.Now));

    public override Task<Empty> Unlock(ItemActionRequest request, ServerCallContext context) =>
        world.Do(context, call => ItemMarks.Remove(call.Edit<ItemMarks>(call.Me).Locks, request.ItemId));
}
