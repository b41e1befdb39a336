/*
 * Shows and edits the wishes in the acting player's ItemMarks, and shows the wishes and spare
 * copies of a player found by code. Wishes are kept under the id of an item's set, so adding and
 * removing both map the requested item through SetOf first. Limits caps the whole list and,
 * separately, the wishes marked as desired.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The player's wishes, and what other players wish for or have twice.</summary>
public sealed class WishListService(World world) : WishList.WishListBase
{
    public override Task<AllListReply> AllList(ItemListRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // Locks and favorites are in this reply too, so it is given only for the caller's own
        // code.
        if (request.Mycode != call.Get<AccountState>(call.Me).Mycode) throw new Refusal("自分のリストだけを見ることができます。");
        var marks = call.Get<ItemMarks>(call.Me);
        return new AllListReply { WishList = { marks.Wishes }, LockList = { marks.Locks }, FavoriteList = { marks.Favorites } };
    });

    public override Task<Empty> Regist(ItemActionRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var wishes = call.Edit<ItemMarks>(call.Me).Wishes;
        // With a limit of 100, the hundredth wish still goes in and the next is refused.
        if (wishes.Count >= Limits.Of(call, call.Me).WishListMax) throw new Refusal("欲しいものリストがいっぱいです。\nリストを整理してください。");
        // The quest advances only if Add returns true, not on every call.
        if (ItemMarks.Add(wishes, call.Content.SetOf(call.Item(request.ItemId)).Id, call.Now)) call.Count(QuestTask.WishlistRegister);
    });

    public override Task<Empty> Unregist(ItemActionRequest request, ServerCallContext context) =>
        world.Do(context, call => ItemMarks.Remove(call.Edit<ItemMarks>(call.Me).Wishes, call.Content.SetOf(call.Item(request.ItemId)).Id));

    public override Task<Empty> UpdateDesiredFlg(MultiItemActionRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var wishes = call.Edit<ItemMarks>(call.Me).Wishes;
        // Off comes before on, so an id in both lists ends up desired.
        Mark(request.FlgOffItemIdList, false);
        Mark(request.FlgOnItemIdList, true);
        var most = Limits.Of(call, call.Me).DesiredListMax;
        // Counted after both changes, so a player at the limit can swap one desired wish for
        // another in a single request.
        if (wishes.Count(wish => wish.IsDesired) > most) throw new Refusal($"特に欲しいものは{most}個まで選べます。");

        void Mark(IEnumerable<string> ids, bool desired)
        {
            // Ids that match no wish are passed over. A match renews AddAt even if the flag
            // already had that value.
            foreach (var wish in wishes.Where(wish => ids.Contains(wish.ItemId)))
            {
                wish.IsDesired = desired;
                wish.AddAt = call.Now;
            }
        }
    });

    public override Task<WishAndDoubleListReply> WishAndDoubleList(ItemListRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var player = Players.Find(call, request.Mycode);
            // A stock of 1 is the player's only copy, so doubles begin at 2.
            var doubles = call.All<OwnedItem>(player).Where(item => item.Stock > 1).OrderByDescending(item => item.UpdatedAt);
            return new WishAndDoubleListReply
            {
                WishItemList = { call.Get<ItemMarks>(player).Wishes },
                DoubleItemList = { doubles.Select(item => new ItemInfo { ItemId = item.Id, AddAt = item.UpdatedAt }) },
            };
        });
}
