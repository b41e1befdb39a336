/*
 * Lists, saves, deletes and groups a player's saved outfits, all held in one OutfitBook. Saving
 * one outfit and saving several share Save, while both list requests and a deletion answer with
 * List. Stored pictures are known by folder and name, and become full addresses only in List.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The book of saved outfits.</summary>
public sealed class CoordinationService(World world) : Coordination.CoordinationBase
{
    /// <summary>Tells the client in place of a count that nothing was saved.</summary>
    const int Full = -1;

    public override Task<CoordinateListReply> GetCoordinationList(Empty request, ServerCallContext context) => world.Run(context, List);

    public override Task<CoordinateListReply> RefreshCoordinationList(Empty request, ServerCallContext context) => world.Run(context, List);

    public override Task<CoordinateSlotReply> SaveCoordination(SaveCoordinationParam request, ServerCallContext context) =>
        world.Run(context, call => Save(call, [request]));

    public override Task<CoordinateSlotReply> SaveCoordinationList(SaveCoordinationListParam request, ServerCallContext context) =>
        world.Run(context, call => Save(call, request.CoordinationList));

    public override Task<CoordinateListReply> DeleteCoordination(CoordinateInfoRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var book = call.Edit<OutfitBook>(call.Me);
            // FindAll gives a list of its own, so outfits can leave the book during the loop. An
            // unknown id makes the loop do nothing, and the caller still gets the current list.
            foreach (var deleted in book.Saved.FindAll(saved => saved.CoordId == request.CoordId))
            {
                book.Saved.Remove(deleted);
                // The picture outlives its outfit by an hour, and PictureExpires then leaves it
                // alone if something else still shows it.
                call.Later(call.Now + Time.Hour, new PictureExpires { Picture = deleted.ThumbUrl });
            }
            // Groups hold only ids, so a deleted outfit has to leave them separately.
            book.Groups.Remove(request.CoordId);
            return List(call);
        });

    public override Task<Empty> SaveCoordinationGroup(CoordinationGroupInfo request, ServerCallContext context) =>
        world.Do(context, call =>
        {
            var book = call.Edit<OutfitBook>(call.Me);
            book.Groups.Fill(request.Index, request.CoordIdList, book.Saved.Select(saved => saved.CoordId));
        });

    public override Task<Empty> SaveCoordinationGroupName(CoordinationGroupInfo request, ServerCallContext context) =>
        world.Do(context, call => call.Edit<OutfitBook>(call.Me).Groups.Rename(request.Index, request.Name));

    /// <summary>
    /// Level 1 gives just the base number; level 3 adds twice what each level brings.
    /// </summary>
    static int Slots(Call call) => call.Rules.Of<BookRules>().OutfitsAt(call.Get<Growth>(call.Me).Level);

    static CoordinateSlotReply Save(Call call, IReadOnlyList<SaveCoordinationParam> outfits)
    {
        // The whole request is refused if one outfit lacks its coordinate, before the book is
        // opened for editing.
        if (outfits.Count == 0 || outfits.Any(outfit => outfit.Coordinate is null)) throw new Refusal("コーデを選んでください。");

        var book = call.Edit<OutfitBook>(call.Me);
        var slots = Slots(call);
        // All or nothing: with 10 slots and 8 outfits saved, a request with 3 more saves none of
        // them. The client learns this from the count of -1, not from a refusal.
        if (book.Saved.Count + outfits.Count > slots)
            return new CoordinateSlotReply { MaxCoordSlotCount = slots, CurrCoordSlotCount = Full };

        // New outfits go to the front as a block, in the order of the request, which keeps the
        // book newest first. Complete fills in the missing parts before they are stored, so List
        // needn't do so.
        book.Saved.InsertRange(0, outfits.Select(outfit => new CoordinateInfo
        {
            CoordId = call.NewId(),
            Coordinate = outfit.Coordinate.Complete(),
            ThumbUrl = call.OwnPicture(outfit.CoordThumbUrl),
            IsFully = outfit.IsFully,
        }));
        // Counts once for each request that saves, however many outfits it brings.
        call.Count(QuestTask.CoordinateSaveFashion);
        return new CoordinateSlotReply { MaxCoordSlotCount = slots, CurrCoordSlotCount = book.Saved.Count };
    }

    static CoordinateListReply List(Call call)
    {
        // Each entry is copied before its address is set; writing to the stored one would break
        // the comparison by which PictureExpires finds pictures in use.
        var book = call.Get<OutfitBook>(call.Me);
        return new CoordinateListReply
        {
            CoordInfos = { book.Saved.Select(saved => new CoordinateInfo(saved) { ThumbUrl = call.Address(saved.ThumbUrl) }) },
            MaxCoordSlotCount = Slots(call),
            GroupList =
            {
                book.Groups.Names.Select((name, index) =>
                    new CoordinationGroupInfo { Index = index, Name = name, CoordIdList = { book.Groups.Members[index] } }),
            },
        };
    }
}
