namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Shows the small pictures that stand beside a player's name.</summary>
public static class PlayerPictures
{
    const long Day = 86_400_000;

    /// <summary>By the whole days since the last login, at most.</summary>
    static readonly (long Days, Color Color)[] LoginColors =
    [
        (0, new Rgba(0xFF, 0xD9, 0x9C)), (2, new Rgba(0xD8, 0xEC, 0xAF)), (6, new Rgba(0xBC, 0xE7, 0xE5)), (30, new Rgba(0xD7, 0xC0, 0xF8)),
        (long.MaxValue, new Rgba(0xE4, 0xE1, 0xE5)),
    ];

    /// <summary>The address of an avatar's portrait; empty for none.</summary>
    public static string ThumbOf(this IReadOnlyList<AvorinInfo> avatars, int index) => avatars.ElementAtOrDefault(index)?.ThumbUrl ?? "";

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

    /// <summary>In lists of mixed company, only close friends have their medal.</summary>
    public static void ShowMedal(this Image icon, FriendRankSpriteHolder sprites, UserInfoMini user)
    {
        var isClose = user is { IsFriend: true, FriendPointRank: >= FriendPointRank.Regular };
        icon.ShowRank(sprites, isClose ? user.FriendPointRank : FriendPointRank.NoneRank);
    }

    /// <param name="bar">Takes the colour of the login's age.</param>
    public static void ShowLogin(this Label label, Image? bar, long loginTime)
    {
        var days = (TimeUtility.GetCurrentUnixTimestampMillis() - loginTime) / Day;
        label.Text = TimeExtention.FormatTimeLogin(loginTime);
        bar?.Color = LoginColors.First(step => days <= step.Days).Color;
    }
}
