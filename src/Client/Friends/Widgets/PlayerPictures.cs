namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Shows the small pictures that stand beside a player's name.</summary>
public static class PlayerPictures
{
    /// <summary>The last player's portrait goes at once, also where the next has none.</summary>
    public static void ShowPortrait(this Q7RawImage picture, string url)
    {
        picture.Source = null;
        picture.Node.Active = false;
        picture.SetTextureAsync(url, setNativeSize: false);
    }

    /// <param name="none">Stands in while no badge is worn.</param>
    public static void ShowBadge(this Q7Image picture, string badgeId, Node? none = null)
    {
        picture.Node.Active = badgeId != "";
        none?.Active = badgeId == "";
        picture.SetItemThumbnailExAsync(ItemCategory.Badge, IconSize.S, badgeId, setNativeSize: false);
    }

    public static void ShowRank(this Image icon, FriendRankSpriteHolder sprites, FriendPointRank rank)
    {
        icon.Sprite = sprites.Get(rank);
        icon.Node.Active = icon.Sprite != null;
    }
}
