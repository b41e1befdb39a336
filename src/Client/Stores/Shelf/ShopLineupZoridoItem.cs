/*
 * Puts a lock state on top of the common product cell. Setup fills the cell, then applies the lock
 * state, which also starts the unlock animation when it is due.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;

/// <summary>A product of the Zorido store. While it is locked it shows the badges that it needs in place of its price.</summary>
public sealed class ShopLineupZoridoItem : ShopLineupItem
{
    const string UnlockState = "zorido_unlocking";

    [FromTemplate] Node lockObj = null!, badgeObj = null!, currencyIcon = null!, newNotice = null!;
    [FromTemplate] Animator unlockAnimator = null!;

    public void Setup(DisplayLockItem item, Action<string> onSelect)
    {
        Setup(item.DisplayParam, item.BuyLimit, item.BuyCount, onSelect, inCart: null);
        UpdateLockStatus(item.ShowCount, item.LockStatus);
        // Has to follow the common Setup, which writes the real price into the same label.
        if (item.LockStatus == StoreProductLockStatus.Locked) PriceLabel.Text = $"{item.ConditionValue}～";
    }

    public void UpdateLockStatus(int showCount, StoreProductLockStatus status)
    {
        lockObj.Active = badgeObj.Active = status == StoreProductLockStatus.Locked;
        currencyIcon.Active = !badgeObj.Active;
        newNotice.Active = status == StoreProductLockStatus.Unlocked;
        // Plays only for an unlocked product whose show count is still 0; at 1 or more the notice
        // appears without the animation.
        unlockAnimator.Node.Active = newNotice.Active && showCount == 0;
        if (unlockAnimator.Node.Active) PlayUnlockAnimAsync().Forget(Gone);
    }

    async Task PlayUnlockAnimAsync()
    {
        unlockAnimator.Play(UnlockState);
        // Lets a frame pass before the state is read, so that a state from before Play isn't taken
        // for the end.
        await Wait.Frames(1, Gone);
        // Ends when the progress reaches 1, and also when the animator is in another state or in
        // none, so the wait can't hang on an interrupted animation.
        await Wait.Until(() => unlockAnimator.Now() is not { Name: UnlockState, Progress: < 1 }, Gone);
        unlockAnimator.Node.Active = false;
    }
}
