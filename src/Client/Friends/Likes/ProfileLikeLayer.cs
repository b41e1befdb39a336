/*
 * Popup that shows the counts it is handed and animates the total from its former value to the
 * present one.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Inventory;

/// <summary>The likes received. The total runs up by those that are new.</summary>
[Screen(SubLayerType.ProfileLike, LayerType.Front, LayerStyle.Popup)]
public sealed class ProfileLikeLayer : AbstractSubLayer
{
    const double RollSeconds = 0.5;

    [FromTemplate] Label totalCountText = null!;
    [FromTemplate] Node totalCountDiff = null!;
    [FromTemplate] Label totalCountDiffText = null!;
    [FromTemplate] Label todayCountText = null!;
    [FromTemplate] Label yesterdayCountText = null!;

    public void Setup(ProfileLikeViewModel likes)
    {
        todayCountText.Text = likes.TodayCount.ToGrouped();
        yesterdayCountText.Text = likes.YesterdayCount.ToGrouped();
        totalCountDiff.Active = likes.RollUp > 0;
        totalCountDiffText.Text = $"+{likes.RollUp.ToGrouped()}";
        // Sets the starting value; without growth it is already the final total.
        ShowTotal(likes.RollUp);
        if (likes.RollUp > 0) Tween.Value(totalCountText, likes.RollUp, 0f, RollSeconds, ShowTotal).Ease(Ease.Linear);

        // Rounding up holds each like back until it is fully due. With a total of 120 and 5 new
        // ones it starts at 115, shows 117 when 2.5 are to come, and ends at 120.
        void ShowTotal(float toCome) => totalCountText.Text = (likes.TotalCount - (int)MathF.Ceiling(toCome)).ToGrouped();
    }
}
