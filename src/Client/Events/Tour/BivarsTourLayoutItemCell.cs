/*
 * Draws one level when its page calls Setup, and passes each reward on to a reward cell. Setup
 * decides anew on each call which optional parts are visible, so a cell can be given another level
 * at any time.
 */
namespace Varnel.Ostrel.Events;

/// <summary>One level: its place on the path, its rewards, and the avatars if they stand there.</summary>
public sealed class BivarsTourLayoutItemCell : Component
{
    [FromTemplate] BivarsTourLayoutItemCellReward[] rewardCells = [];
    [FromTemplate] Picture avatarRawImage = null!;
    [FromTemplate] Label levelText = null!;

    /// <summary>Shows the locked or the unlocked base.</summary>
    [FromTemplate] Q7RawImage levelBase = null!;
    [FromTemplate] Q7RawImage goalImage = null!;
    [FromTemplate] Node goal = null!;
    [FromTemplate] Label goalText = null!;

    public void Setup(RewardLayoutData level, Action<RewardTap> onSelect, RenderTarget avatars)
    {
        var urls = level.ImageUrls;
        levelText.Text = $"{level.Level}";
        levelBase.SetTextureAsync(level.LevelUnlocked ? urls.MapLevelBaseOnUrl : urls.MapLevelBaseOffUrl, setNativeSize: true);

        // The extra goal wins if both goals are the same level.
        var isExtra = level.Level == level.ExtraGoalLevel;
        goal.Active = isExtra || level.Level == level.GoalLevel;
        goalText.Text = isExtra ? "EXゴール" : "ゴール";
        if (goal.Active) goalImage.SetTextureAsync(isExtra ? urls.ExtraGoalUrl : urls.GoalUrl, setNativeSize: true);

        // The rewards come as a lazy sequence, and the loop needs their count and access by place.
        var rewards = level.Rewards.ToList();
        foreach (var (place, cell) in rewardCells.Index())
        {
            cell.Node.Active = place < rewards.Count;
            if (cell.Node.Active) cell.Setup(rewards[place].Reward, rewards[place].IsFree, level, onSelect);
        }

        avatarRawImage.Node.Active = level.NeedAvatar;
        // All cells are offered the same picture, but only the one at the present level keeps it.
        avatarRawImage.Source = level.NeedAvatar ? avatars : null;
    }
}
