/*
 * Fills a player's plate from an entry or from single values. Both the entry overload and Conceal
 * end in the Show with five parameters, so a part added there must also cope with the empty values
 * that Conceal passes.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>A player's two faces and name, with friend rank and badge.</summary>
public sealed class PeloraNoteWriter : Component
{
    [FromTemplate] Q7RawImage thumbnail1 = null!, thumbnail2 = null!;
    [FromTemplate] Label nickname = null!;
    [FromTemplate] Image friendIcon = null!;
    [FromTemplate] Q7Image badgeIcon = null!;
    [FromTemplate] FriendRankSpriteHolder friendRankSpriteHolder = null!;
    [FromTemplate] Node[] silhouettes = [];

    public void Show(PeloraNoteData entry) =>
        Show(entry.Nickname, entry.AvorinThumbUrl1, entry.AvorinThumbUrl2, entry.BadgeItemId, entry.FriendPointRank);

    public void Show(string name, string thumbUrl1, string thumbUrl2, string badgeId, FriendPointRank rank)
    {
        nickname.Text = name;
        thumbnail1.SetTextureAsync(thumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(thumbUrl2, setNativeSize: false);
        // A silhouette depends on the address alone, not on whether the picture has loaded. With a
        // first address and an empty second one, just the second silhouette shows. The template
        // must supply at least two.
        silhouettes[0].Active = thumbUrl1 == "";
        silhouettes[1].Active = thumbUrl2 == "";
        friendIcon.ShowRank(friendRankSpriteHolder, rank);
        badgeIcon.ShowBadge(badgeId);
    }

    /// <summary>Only the two silhouettes stay.</summary>
    public void Conceal() => Show(name: "", thumbUrl1: "", thumbUrl2: "", badgeId: "", rank: default);
}
