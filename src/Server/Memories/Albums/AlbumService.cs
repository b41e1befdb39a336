/*
 * Answers the album's requests: listing and searching photos, editing one's own, and reacting to
 * or reporting anybody's. Requests that only read go through world.Run and AlbumReplies, while
 * those that change something go through world.Do and mostly through Albums. Changes to a photo's
 * comment, lock or existence fetch it with Albums.EditOwn; reactions and reports use Albums.Find.
 * GetList narrows the photos by tab, then by search, then sorts them and cuts out a page.
 */
namespace Varnel.Ostrel.Server.Memories;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Everybody's saved photos.</summary>
public sealed class AlbumService(World world) : Album.AlbumBase
{
    /// <summary>
    /// Both the page size when none is asked for and the upper bound on what may be asked for.
    /// </summary>
    const int LongestPage = 400;

    public override Task<AlbumInfo> GetList(AlbumParam request, ServerCallContext context) => world.Run(context, call =>
    {
        AlbumSeeds.Plant(call);
        var replies = new AlbumReplies(call);
        // Stays 0 on all tabs but the target one, which also leaves User out of the reply.
        var owner = request.TabType == MemoriesTabType.MemoriesTabTarget ? Players.Find(call, request.MycodeRequest?.Mycode ?? "") : 0;
        // Made a list at once, since it is both counted and paged; a random order is thus drawn
        // only once. PhotoCount is the number after the search, not that of the page.
        var photos = Sorted(call, Matching(call, InTab(call, request.TabType, owner), request.SearchParam), request.SortType).ToList();

        // The photo at the cursor may be gone, but its id still tells its place.
        var page = request.ListParam ?? new();
        var placeOf = Albums.PlaceOfId(call);
        var last = placeOf(page.CurrentLastId);
        // Keeps the photos whose place sorts before the cursor's, which are the older ones, as ids
        // begin with the time of saving. Without a cursor the page starts at the top. The offset
        // is then skipped within what remains.
        var rest = last == "" ? photos : photos.Where(photo => string.CompareOrdinal(placeOf(photo.Id), last) < 0);
        // A limit of 30 gives 30; 0, a negative number or 400 and above give 400.
        var limit = page.Limit is > 0 and < LongestPage ? page.Limit : LongestPage;
        return new AlbumInfo
        {
            User = owner == 0 ? null : new() { Info = replies.User(owner), PhotoCount = photos.Count },
            PhotoList = { rest.Skip(page.Offset).Take(limit).Select(replies.Thumbnail) },
        };
    });

    public override Task<PhotoInfo> GetPhoto(PhotoParam request, ServerCallContext context) =>
        world.Run(context, call => new AlbumReplies(call).Detail(Albums.Find(call, request.PhotoId)));

    public override Task<Empty> EditComment(EditCommentParam request, ServerCallContext context) => world.Do(context, call =>
        Albums.Caption(call, Albums.EditOwn(call, request.PhotoParam?.PhotoId), request.NewComment, request.NewTagInfo?.Name ?? ""));

    public override Task<Empty> Lock(PhotoParam request, ServerCallContext context) =>
        world.Do(context, call => Albums.EditOwn(call, request.PhotoId).IsLocked = true);

    public override Task<Empty> Unlock(PhotoParam request, ServerCallContext context) =>
        world.Do(context, call => Albums.EditOwn(call, request.PhotoId).IsLocked = false);

    /// <summary>Photos that are gone already are passed over: the first reply may have been lost.</summary>
    public override Task<Empty> Delete(PhotoListParam request, ServerCallContext context) => world.Do(context, call =>
    {
        // Photos are stored under owner 0, the world. An id sent twice is handled once, and one
        // that still exists must pass EditOwn and be unlocked before it is deleted.
        foreach (var id in request.PhotoIdList.Distinct().Where(id => call.Find<AlbumPhoto>(0, id) is not null))
            Albums.Delete(call, Albums.EditOwn(call, id) is { IsLocked: false } photo ? photo : throw new Refusal("ロックしたフォトは削除できません。"));
    });

    public override Task<Empty> Report(PhotoParam request, ServerCallContext context) => world.Do(context, call =>
    {
        var photo = Albums.Find(call, request.PhotoId);
        // A player is noted once per photo, so reporting it again changes nothing.
        if (!photo.ReportedBy.Contains(call.Me)) call.Edit(photo).ReportedBy.Add(call.Me);
    });

    public override Task<Empty> ReactPhoto(ReactionPhotoParam request, ServerCallContext context) => world.Do(context, call =>
    {
        // Protobuf passes on enum numbers that it doesn't know, so an undefined reaction would
        // otherwise be stored with the photo.
        if (!Enum.IsDefined(request.Reaction)) throw new Refusal("この操作はできません。");
        Albums.React(call, Albums.Find(call, request.PhotoParam?.PhotoId), request.Reaction);
    });

    /// <summary>
    /// Withdrawing is reacting with NoneReaction, the value that replies also show to a player
    /// without a reaction.
    /// </summary>
    public override Task<Empty> CancelReactPhoto(PhotoParam request, ServerCallContext context) =>
        world.Do(context, call => Albums.React(call, Albums.Find(call, request.PhotoId), ReactionType.NoneReaction));

    public override Task<ReactionListReply> GetPhotoReactions(GetPhotoReactionsParam request, ServerCallContext context) =>
        world.Run(context, call =>
            new AlbumReplies(call).Fans(Albums.Find(call, request.PhotoParam?.PhotoId), request.Reaction, request.ListParam));

    /// <summary>
    /// What others did on the asker's own photos; their own reactions never lead a group here.
    /// </summary>
    public override Task<PhotoNotices> GetPhotoNotices(ListParam request, ServerCallContext context) =>
        world.Run(context, call => new AlbumReplies(call).Notices(Albums.Of(call, call.Me), by => by != call.Me, request));

    /// <summary>
    /// The reverse view: visible photos on which the asker has reacted, each led by that reaction.
    /// </summary>
    public override Task<PhotoNotices> GetReactionPhotoNotices(ListParam request, ServerCallContext context) =>
        world.Run(context, call => new AlbumReplies(call).Notices(Albums.Visible(call), by => by == call.Me, request));

    /// <summary>
    /// The friends' tab includes the asker's own photos, and the tab with the companion shows those
    /// where the asker is the other player. Any tab value not named here gives all visible photos.
    /// </summary>
    static IEnumerable<AlbumPhoto> InTab(Call call, MemoriesTabType tab, long owner) => tab switch
    {
        MemoriesTabType.MemoriesTabTarget => Albums.VisibleOf(call, owner),
        MemoriesTabType.MemoriesTabFriend =>
            Albums.Visible(call).Where(photo => photo.Poster == call.Me || Friendships.IsFriend(call, photo.Poster)),
        MemoriesTabType.MemoriesTabMypelorin => Albums.Visible(call).Where(photo => photo.Companion == call.Me),
        _ => Albums.Visible(call),
    };

    static IEnumerable<AlbumPhoto> Matching(Call call, IEnumerable<AlbumPhoto> photos, SearchParam? search)
    {
        // Tag and item narrow the result together when both are given. A missing search or an
        // empty field filters nothing.
        if (search?.TagInfo is { Name: not "" } tag) photos = photos.Where(photo => photo.Tag == tag.Name);
        if (search is not { ItemId: not "" }) return photos;

        var wanted = SetOf(search.ItemId);
        // Items are compared by their set, so a photo matches when any outfit in it, the
        // companion's included, has a piece or perfume from the same set as the wanted item.
        return photos.Where(photo =>
            photo.Outfits.SelectMany(outfit => outfit.WornIds().Append(outfit.PerfumeId)).Any(id => SetOf(id) == wanted));

        // An id that the content doesn't know stands for itself, so it can only match the same id.
        string SetOf(string id) => call.Content.Items.TryGetValue(id, out var item) ? call.Content.SetOf(item).Id : id;
    }

    /// <summary>The photos come newest first. Those with an official tag are the ones picked up.</summary>
    static IEnumerable<AlbumPhoto> Sorted(Call call, IEnumerable<AlbumPhoto> photos, MemoriesSortType sort) => sort switch
    {
        MemoriesSortType.MemoriesSortPopular => photos.OrderByDescending(photo => photo.Reactions.Count),
        MemoriesSortType.MemoriesSortPickup => photos.Where(photo => Tags.IsOfficial(call, photo.Tag)),
        MemoriesSortType.MemoriesSortRandom => photos.OrderBy(_ => call.Random.Next()),
        _ => photos,
    };
}
