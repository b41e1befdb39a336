namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Shows the small pictures that stand beside a player's name.</summary>
public static class PlayerPictures
{
    /// <summary>The address of an avatar's portrait; empty for none.</summary>
    public static string ThumbOf(this IReadOnlyList<AvorinInfo> avatars, int index) => avatars.ElementAtOrDefault(index)?.ThumbUrl ?? "";

    /// <param name="none">Stands in while no badge is worn.</param>
    public static void ShowBadge(this Q7Image picture, string badgeId, Node? none = null)
    {
        picture.Node.Active = badgeId != "";
        none?.Active = badgeId == "";
        picture.SetItemThumbnailExAsync(ItemCategory.Badge, IconSize.S, badgeId, setNativeSize: false);
    }
}
