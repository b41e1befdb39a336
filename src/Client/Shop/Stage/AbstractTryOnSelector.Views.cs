namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

// The item list's buttons that change the view: close-up or whole room, with the list or without it.
partial class AbstractTryOnSelector
{
    /// <summary>Lets the list try its items on this stage. It comes before the list's set-up.</summary>
    /// <param name="onSelect">Takes the avatar and the item.</param>
    /// <param name="onSwap">Takes whether the next avatar is to run in, and what to call when it has.</param>
    protected void Listen(LootboxMixItemList list, Func<int, string, Task> onSelect, Action onTryOn, Action<bool, Action> onSwap) =>
        list.SetDelegate(
            (index, itemId) => onSelect(index, itemId).Forget(Cleared), IsEquipped, onTryOn,
            onZoom: () => ToggleZoomAsync().Forget(Cleared), onShow: () => ToggleShowAsync().Forget(Cleared), onSwap);

    /// <summary>Answers the avatar that comes into the centre.</summary>
    protected int SwapAvatar(GachaType type)
    {
        var next = avorinSwapModel.GetNextAvorinIndex(type);
        avorinSwapModel.UpdateAvorinIndex(type);
        avorinSwapModel.UpdateThumbnail(next, type);
        return next;
    }

    /// <summary>Goes from the room to the close-up, or back.</summary>
    protected async Task ToggleZoomAsync()
    {
        if (mixItemList is not { } list) return;

        if (!list.IsCloseUp) await UnlessCleared(utility.StopTimelineAsync());
        if (mixItemList != list) return;

        UpdateTryingMode(!list.IsCloseUp);
        MoveCamera();
    }

    /// <summary>Hides everything but the room, or brings it back.</summary>
    protected async Task ToggleShowAsync()
    {
        if (IsStageBusy || mixItemList is not { } list) return;

        var show = list.IsFolded;
        list.SetLayerShow(show, immediately: false);
        ShowOtherScreens(show);
        await EndTimelineAsync();
        if (mixItemList != list) return;

        FollowFooter(show ? list.RectHeightProperty : Observable.Return(0f));
        PlaceAvatars();
        if (!list.IsCloseUp) return;

        ShowBackdrop(show);
        MoveCamera();
    }

    /// <summary>Sends the avatars to their places too, if that changes the view.</summary>
    protected void UpdateTryingMode(bool isFashion)
    {
        var changes = isFashion != mixItemList?.IsCloseUp;
        SetFashionMode(isFashion);
        if (changes) PlaceAvatars();
    }

    /// <summary>Leaves avatars and camera where they are.</summary>
    protected void SetFashionMode(bool isFashion)
    {
        mixItemList?.UpdateZoomSelect(isFashion);
        ShowBackdrop(isFashion);
    }

    /// <summary>Shows or hides what comes and goes with the item list, such as the footer.</summary>
    protected virtual void ShowOtherScreens(bool show) { }

    /// <summary>Frees the avatars from a room item's animation, when the list has come or gone.</summary>
    protected virtual Task EndTimelineAsync() => IsCloseUp ? UpdateTaskAsync(utility.StopTimelineAsync) : Task.CompletedTask;

    protected virtual void FollowFooter(Observable<float> height) => Room.SetFooterHeight(height);

    /// <summary>Lets the avatars run to their places in the view on show.</summary>
    protected virtual void PlaceAvatars() => Avatars.UpdateMixPosition(IsCloseUp, force: false);

    void MoveCamera()
    {
        if (IsCloseUp) Room.FocusCenter();
        else Room.ChangeViewMode(force: false);
    }
}
