/*
 * Serves the room as it is now, held in RoomLayout, and the player's saved rooms, held in
 * RoomBook. Check guards both furnishing and saving, and measures each against the current layout.
 * A new layout also brings the tree, the cares and the style tasks up to date before the reply
 * describes them. Saved rooms pass through Describe on their way out, which turns stored picture
 * names into addresses.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

/// <summary>The player's room and the book of saved ones.</summary>
public sealed class PotCoordinationService(World world) : PotCoordination.PotCoordinationBase
{
    public override Task<PotEquipItemAndFashionCoordinateReply> GetPotEquipItemAndFashionCoordinate(
        Empty request, ServerCallContext context) =>
        world.Run(context, call => new PotEquipItemAndFashionCoordinateReply
        {
            Pot = new PotEquipItemInfo { EquipItems = { call.Get<RoomLayout>(call.Me).Items } },
            Fashion = call.Get<Outfits>(call.Me).ToBundle(),
        });

    public override Task<PotEquipItemInfo> GetPotEquipItemList(Empty request, ServerCallContext context) =>
        world.Run(context, call => new PotEquipItemInfo { EquipItems = { call.Get<RoomLayout>(call.Me).Items } });

    public override Task<SavePotEquipItemReply> SavePotEquipItemV2(PotEquipItemInfo request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var room = call.Edit<RoomLayout>(call.Me);
            // Runs while the room still holds the old items, because those may stay even if the
            // player no longer has them.
            Check(call, request.EquipItems, room);
            // The old tree and the comparison of items must both be taken before the next
            // assignment overwrites the layout.
            var tree = room.ItemIn(ItemType.Tree);
            // Compares sets of item ids, so only items that come or go count as a change, not
            // their order in the list.
            var isChanged = !room.Items.Select(item => item.ItemId).ToHashSet().SetEquals(request.EquipItems.Select(item => item.ItemId));
            room.Items = [.. request.EquipItems];
            // Replants only when the tree itself differs, so that moving other furniture leaves
            // the growing one alone.
            if (room.ItemIn(ItemType.Tree) != tree) Trees.Replant(call);
            Cares.FitRoom(call);
            if (isChanged) StyleTasks.Furnished(call, [.. room.Items.Select(item => item.ItemId)]);
            // Described last, so that the client sees the tree and cares as the new layout left
            // them.
            return new SavePotEquipItemReply { TreeInfo = Trees.Describe(call, call.Me), CareInfo = Cares.Describe(call) };
        });

    public override Task<PotCoordinateListReply> CoordinationListV2(Empty request, ServerCallContext context) => world.Run(context, List);

    public override Task<PotCoordinateListReply> RefreshCoordinationListV2(Empty request, ServerCallContext context) =>
        world.Run(context, List);

    public override Task<PotCoordinateInfo> SaveCoordination(SavePotCoordinateParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // Compared with the room as it stands, so a player can save what is placed now even
            // without having it in stock.
            Check(call, request.Coordinate, call.Get<RoomLayout>(call.Me));
            var book = call.Edit<RoomBook>(call.Me);
            // Refuses once the limit is reached: with room for 5, the fifth is saved and the sixth
            // is not. Unlike a full outfit book, this is a refusal with a code of its own.
            if (book.Saved.Count >= call.Rules.Of<BookRules>().Rooms) throw new Refusal("これ以上保存できません。", "PotCodeBookOverMax");

            var saved = new PotCoordinateInfo
            {
                CoordId = call.NewId(),
                ThumbUrl = call.OwnPicture(request.ThumbUrl),
                Coordinate = { request.Coordinate },
            };
            // The front of the list keeps the book newest first.
            book.Saved.Insert(0, saved);
            return Describe(call, saved);
        });

    public override Task<Empty> DeleteCoordination(DeletePotCoordinateParam request, ServerCallContext context) =>
        world.Do(context, call =>
        {
            var book = call.Edit<RoomBook>(call.Me);
            // Loops over the separate list from FindAll, since the book's own changes underway. An
            // unknown id deletes nothing and is no error.
            foreach (var deleted in book.Saved.FindAll(saved => saved.CoordId == request.CoordId))
            {
                book.Saved.Remove(deleted);
                // Waits an hour, then removes the picture only if nothing shows it any more.
                call.Later(call.Now + Time.Hour, new PictureExpires { Picture = deleted.ThumbUrl });
            }
            book.Groups.Remove(request.CoordId);
        });

    public override Task<Empty> SaveCoordinationGroup(PotCoordinateGroupInfo request, ServerCallContext context) =>
        world.Do(context, call =>
        {
            var book = call.Edit<RoomBook>(call.Me);
            // Passing the saved ids lets Fill drop those of rooms that aren't in the book.
            book.Groups.Fill(request.Index, request.CoordIdList, book.Saved.Select(saved => saved.CoordId));
        });

    public override Task<Empty> SaveCoordinationGroupName(PotCoordinateGroupInfo request, ServerCallContext context) =>
        world.Do(context, call => call.Edit<RoomBook>(call.Me).Groups.Rename(request.Index, request.Name));

    /// <summary>A room has a tree, one item for each slot, and only what the player has or has placed already.</summary>
    static void Check(Call call, IReadOnlyList<PotEquipItem> items, RoomLayout room)
    {
        // An empty list ends here too, since All holds for no items.
        if (items.All(item => item.Position != ItemType.Tree.WireName())) throw new Refusal("木を置いてください。");
        // Two items in one position leave fewer distinct positions than items.
        if (items.DistinctBy(item => item.Position).Count() < items.Count) throw new Refusal("同じ場所には1つしか置けません。");
        var placed = room.Items.Select(item => (item.Position, item.ItemId));
        // Compares position and item together: what stays in its place skips both checks below,
        // while a placed item that turns up in another position goes through them.
        foreach (var item in items.ExceptBy(placed, item => (item.Position, item.ItemId)))
        {
            // Positions are named after item types, so an item fits only the slot of its own type.
            if (call.Item(item.ItemId).Type.WireName() != item.Position) throw new Refusal("ここには置けません。");
            if (!Equipment.Has(call, item.ItemId)) throw new Refusal("持っていないアイテムがあります。");
        }
    }

    /// <summary>
    /// Works on a copy, so that the book keeps folder and name, which PictureExpires compares.
    /// </summary>
    static PotCoordinateInfo Describe(Call call, PotCoordinateInfo saved) => new(saved) { ThumbUrl = call.Address(saved.ThumbUrl) };

    static PotCoordinateListReply List(Call call)
    {
        // Groups go out with their index, even when they have no name or members, so the client
        // gets all five.
        var book = call.Get<RoomBook>(call.Me);
        return new PotCoordinateListReply
        {
            CoordInfos = { book.Saved.Select(saved => Describe(call, saved)) },
            MaxCoordSlotCount = call.Rules.Of<BookRules>().Rooms,
            CurrCoordSlotCount = book.Saved.Count,
            GroupList =
            {
                book.Groups.Names.Select((name, index) =>
                    new PotCoordinateGroupInfo { Index = index, Name = name, CoordIdList = { book.Groups.Members[index] } }),
            },
        };
    }
}
