/*
 * Turns AlbumPhoto documents into the messages that the album sends, as the player behind the call
 * sees them. Thumbnail, Detail, Fans and Notices build the replies; they share one cache of
 * described players and draw their counts from Seen, which leaves out reactions of players whom
 * the asker doesn't see. An instance belongs to a single call, because its cached descriptions are
 * that asker's view.
 */
namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Web;
using Varnel.Ostrel.Server.World;

/// <summary>Puts photos and reactions into one reply, as its asker sees them. Each player is looked up once.</summary>
sealed class AlbumReplies(Call call)
{
    readonly Dictionary<long, UserInfo> users = [];

    public UserInfo User(long player) => users.TryGetValue(player, out var known) ? known : users[player] = call.Describe(player);

    public ThumbnailPhotoInfo Thumbnail(AlbumPhoto photo) => new()
    {
        PhotoId = photo.Id,
        ThumbUrl = ThumbUrl(photo),
        Locked = photo.IsLocked,
        UserInfo = User(photo.Poster),
        ReactionCount = Seen(photo).Count(),
        Reaction = OwnReaction(photo),
        SaveDate = photo.SavedAt,
        CompanionMycode = photo.Companion == 0 ? "" : User(photo.Companion).Mycode,
    };

    public PhotoInfo Detail(AlbumPhoto photo) => new()
    {
        PhotoId = photo.Id,
        ImageUrl = call.Address(photo.Picture),
        Comment = photo.Comment,
        UserInfo = User(photo.Poster),
        CompanionUserInfo = photo.Companion == 0 ? null : User(photo.Companion),
        CoordinateList = { photo.Outfits },
        Locked = photo.IsLocked,
        CreateDate = photo.TakenAt,
        ReactionNumInfos = { Counts(photo) },
        Reaction = OwnReaction(photo),
        TagInfo = new Tags(call).Describe(photo.Tag),
    };

    public ReactionListReply Fans(AlbumPhoto photo, ReactionType type, ListParam? page)
    {
        // Reactions are stored oldest first, so reversing them puts the latest on the first page.
        var (rows, next) = call.Page([.. Seen(photo).Where(reaction => reaction.Type == type).Reverse()], page);
        return new() { Reaction = type, ReactionUserInfos = { rows.Select(Fan) }, NextOffset = next, ReactionNumInfos = { Counts(photo) } };
    }

    /// <summary>A group for each photo, led by the latest reaction of those whom it is about; the latest group first.</summary>
    public PhotoNotices Notices(IEnumerable<AlbumPhoto> photos, Func<long, bool> isAbout, ListParam page)
    {
        // The last match is the latest reaction, as they are stored oldest first. Photos without a
        // match give no group.
        var groups = photos.Select(photo => (Photo: photo, Lead: Seen(photo).LastOrDefault(reaction => isAbout(reaction.By))))
            .Where(group => group.Lead is not null).OrderByDescending(group => group.Lead!.At);
        var (rows, next) = call.Page([.. groups], page);
        return new() { Reactions = { rows.Select(row => Group(row.Photo, row.Lead!)) }, NextOffset = next };
    }

    PhototReactionGroup Group(AlbumPhoto photo, AlbumPhoto.Reaction lead) => new()
    {
        PhotoId = photo.Id,
        ThumbUrl = ThumbUrl(photo),
        ReactionTime = lead.At,
        Reaction = lead.Type,
        UserInfo = Fan(lead),
        OtherUserCount = Seen(photo).Count(other => other.By != lead.By && other.By != call.Me),
    };

    ReactionUserInfo Fan(AlbumPhoto.Reaction reaction)
    {
        // Two entries in AvorinInfos are needed here, or the indexing below throws.
        var user = User(reaction.By);
        return new()
        {
            Mycode = user.Mycode,
            Nickname = user.Nickname,
            Avorin1 = user.AvorinInfos[0],
            Avorin2 = user.AvorinInfos[1],
            IsMine = user.IsMine,
            IsFriend = user.IsFriend,
            BadgeItemId = user.FruitBadgeId,
            FriendPointRank = user.FriendPointRank,
        };
    }

    /// <summary>
    /// The commonest type comes first, and types that nobody visible has used are absent. Three of
    /// one type and one of another give two rows, 3 then 1.
    /// </summary>
    IEnumerable<ReactionNumInfo> Counts(AlbumPhoto photo) => Seen(photo).CountBy(reaction => reaction.Type)
        .OrderByDescending(count => count.Value).Select(count => new ReactionNumInfo { Reaction = count.Key, ReactionNum = count.Value });

    IEnumerable<AlbumPhoto.Reaction> Seen(AlbumPhoto photo) => photo.Reactions.Where(reaction => Blocks.Sees(call, reaction.By));

    /// <summary>
    /// A player has at most one reaction on a photo, so the first match is the only one.
    /// </summary>
    ReactionType OwnReaction(AlbumPhoto photo) =>
        photo.Reactions.Find(reaction => reaction.By == call.Me)?.Type ?? ReactionType.NoneReaction;

    string ThumbUrl(AlbumPhoto photo) => Thumbnails.AddressOf(call.Address(photo.Picture));
}
