/*
 * Draws one reward and works out from the level whether it is locked and whether it bears the
 * stamp.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;

/// <summary>One reward of a level, in the frame of its kind and stamped once it is claimed.</summary>
public sealed class BivarsTourLayoutItemCellReward : Component
{
    [FromTemplate] CommonItem commonItem = null!;
    [FromTemplate] Q7RawImage frame = null!;
    [FromTemplate] Node premiumTag = null!, padlock = null!;
    [FromTemplate] Animator getStamp = null!;

    public void Setup(ItemAmount reward, bool isFree, RewardLayoutData level, Action<RewardTap> onSelect)
    {
        // Free rewards are never locked; premium ones are until the player owns the pass.
        var isLocked = !isFree && !level.IsOwnPass;
        commonItem.ShowReward(reward, isLocked, onSelect);
        frame.SetTextureAsync(isFree ? level.ImageUrls.NormalFrameUrl : level.ImageUrls.PassFrameUrl, setNativeSize: true);
        premiumTag.Active = !isFree;
        padlock.Active = isLocked;

        var isClaimed = isFree ? level.ClaimedFree : level.ClaimedPrem;
        // Read before the stamp is switched on below. A stamp that is already visible therefore
        // isn't pressed again when the page is redrawn.
        var appears = isClaimed && !getStamp.Node.Active;
        getStamp.Node.Active = isClaimed;
        if (appears && level.NeedGetStampAnim) getStamp.Trigger("stamp");
    }
}
