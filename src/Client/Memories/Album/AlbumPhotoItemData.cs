/*
 * Converts a PhotoInfo message into what the photo screen binds to. Address, time and players are
 * fixed at construction, while comment, tag, lock and reactions can be subscribed to, so a change
 * to them reaches a screen that is already open.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Reactions;

/// <summary>All about one photo.</summary>
public sealed class AlbumPhotoItemData
{
    /// <param name="items">What each avatar wears: the poster's two, then the companion's.</param>
    public AlbumPhotoItemData(string mycode, PhotoInfo info, IReadOnlyList<IReadOnlyList<ClientItemMst>> items)
    {
        PhotoId = info.PhotoId;
        PhotoUrl = info.ImageUrl;
        CreatedTime = TimeExtention.FormatTimeAgo(info.CreateDate, FormatTimeFlag.ShowDateOverDay);
        // The outfits are split by position: with four lists, 0 and 1 go to the poster, 2 and 3 to
        // the companion. Without companion info that user is null and the lists past the second go
        // unused.
        PostUser = new(mycode, info.UserInfo ?? new(), [.. items.Take(2)]);
        CompanionUser = info.CompanionUserInfo is { } companion ? new(mycode, companion, [.. items.Skip(2)]) : null;
        Comment = new(info.Comment);
        Tag = new(info.TagInfo ?? new());
        Locked = new(info.Locked);
        SelfReaction = new(info.Reaction);
        Reactions.InitCounts(info.ReactionNumInfos.Where(count => count.Reaction != ReactionType.NoneReaction)
            .Select(count => (count.Reaction, count.ReactionNum)));
    }

    public bool IsMyPost => PostUser.IsMine;
    public string PhotoId { get; }
    public string PhotoUrl { get; }
    public string CreatedTime { get; }
    public AlbumPhotoItemUserData PostUser { get; }
    public AlbumPhotoItemUserData? CompanionUser { get; }
    public Property<string> Comment { get; }
    public Property<TagInfo> Tag { get; }
    public Property<bool> Locked { get; }
    public Property<ReactionType> SelfReaction { get; }
    public ReactionList Reactions { get; } = new();
}
