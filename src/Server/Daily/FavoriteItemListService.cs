/*
 * Adds and removes marks among the caller's own favourites. Both calls turn the item into its set
 * first and have to agree on that, or a mark made through one hair part couldn't be removed
 * through another.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The items that the player likes best; hair parts count as their set.</summary>
public sealed class FavoriteItemListService(World world) : FavoriteItemList.FavoriteItemListBase
{
    public override Task<Empty> Regist(ItemActionRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        // An item that is marked already keeps its place and its first date.
        ItemMarks.Add(call.Edit<ItemMarks>(call.Me).Favorites, call.Content.SetOf(call.Item(request.ItemId)).Id, call.Now);
    });

    public override Task<Empty> Unregist(ItemActionRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        ItemMarks.Remove(call.Edit<ItemMarks>(call.Me).Favorites, call.Content.SetOf(call.Item(request.ItemId)).Id);
    });
}
