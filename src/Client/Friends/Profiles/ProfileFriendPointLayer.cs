/*
 * Explains a friend's rank by the points behind it. Setup fills the whole popup in one pass from
 * the profile's current values and doesn't follow later changes. The limits of the ranks and the
 * number of days counted come from the caller, while the total and the upper ends of the ranges
 * are worked out here.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>The points between the player and a friend, and the ranks that they lead to.</summary>
[Screen(SubLayerType.ProfileFriendPoint, LayerType.Middle, LayerStyle.Popup)]
public sealed class ProfileFriendPointLayer : AbstractSubLayer
{
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] FriendMedal friendIcon = null!;
    [FromTemplate] Label waterPointLabel = null!;
    [FromTemplate] Label notePointLabel = null!;
    [FromTemplate] Label giftPointLabel = null!;
    [FromTemplate] Label totalPointLabel = null!;
    [FromTemplate] Label aggregateExplainText = null!;
    [FromTemplate] Label loyalLabel = null!;
    [FromTemplate] Label regularLabel = null!;
    [FromTemplate] Label normalLabel = null!;
    [FromTemplate] Image loyalBg = null!;
    [FromTemplate] Image regularBg = null!;
    [FromTemplate] Image normalBg = null!;
    [FromTemplate] Color rankOnColor;

    /// <summary>
    /// The limits are the lowest points of each rank and should rise from minNormal to minLoyal,
    /// since each range ends one below the next limit.
    /// </summary>
    public void Setup(IProfileData info, int minNormal, int minRegular, int minLoyal, int aggregateDays)
    {
        var rank = info.FriendRank.CurrentValue;
        // A profile that has no points record gets an empty one, so the labels below need no null
        // check.
        var points = info.FriendPoint.CurrentValue ?? new();
        nameLabel.Text = info.UserName.CurrentValue;
        friendIcon.Follow(info.Mycode);
        badgeThumb.ShowBadge(info.BadgeId.CurrentValue);
        thumbnail1.SetTextureAsync(info.Avorin1ThumbUrl, setNativeSize: false);
        thumbnail2.SetTextureAsync(info.Avorin2ThumbUrl, setNativeSize: false);

        waterPointLabel.Text = $"{points.WaterHarvest}";
        notePointLabel.Text = $"{points.Peloranote}";
        giftPointLabel.Text = $"{points.Gift}";
        totalPointLabel.Text = $"{points.WaterHarvest + points.Peloranote + points.Gift}";
        aggregateExplainText.Text = $"※過去{aggregateDays}日間のアクションがカウントされます";

        loyalLabel.Text = $"{minLoyal}ポイント〜";
        // With minRegular 100 and minLoyal 300 this reads 100〜299, and 300 belongs to the loyal
        // rank, which has no upper end.
        regularLabel.Text = $"{minRegular}〜{minLoyal - 1}ポイント";
        normalLabel.Text = $"{minNormal}〜{minRegular - 1}ポイント";
        // Ranks other than Loyal and Regular fall to the normal row.
        var current = rank switch { FriendPointRank.Loyal => loyalBg, FriendPointRank.Regular => regularBg, _ => normalBg };
        current.Color = rankOnColor;
    }
}
