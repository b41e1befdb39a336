/*
 * Lets the player edit the set of desired wishes and sends only the difference. The selection
 * starts from the wishes desired now, and each accepted tap changes both it, for the count and the
 * limit, and the wish list's local mark, which IsDesired reads. Registering and going back both
 * end in LeaveSelectDesireAsync, which returns to the normal mode.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;

/// <summary>Marking wishes as desired. The marks stay on this device until the player registers them.</summary>
sealed partial class InventorySession
{
    void OnToggleWish(string itemId)
    {
        if (Model.Mode == Mode.SELECT_DESIRE) OnTapDesire(itemId);
        else UserModel.Wishlist.ToggleWish(itemId);
    }

    bool IsDesired(string itemId) => UserModel.Wishlist.GetWishedProperty(itemId).CurrentValue == WishType.Desire;

    void OpenSelectDesire()
    {
        Model.Mode = Mode.SELECT_DESIRE;
        Model.Selection.SetSelectionList(UserModel.Wishlist.DesireList.Select(wish => new SelectItemData(wish.ItemId)));
        ShowAsync().Forget(Gone);
    }

    void OnTapDesire(string itemId)
    {
        if (this.Live() == null) return;

        var selection = Model.Selection;
        // The mark decides the direction, so it is read before ToggleDesire flips it. The limit
        // holds for additions only: with a limit of 5 and 5 picked, another pick brings the notice
        // and returns before any mark changes, while taking one back still works.
        if (IsDesired(itemId)) selection.RemoveSelectItem(itemId);
        else if (selection.GetSelectItemCount() < Model.MaxDesireItemCount) selection.AddSelectItem(itemId);
        else
        {
            NotifyDesireLimitAsync().Forget(Gone);
            return;
        }

        UserModel.Wishlist.ToggleDesire(itemId);
        ListHandler.UpdateListElement();
        Layer.UpdateSelection(Model);
    }

    Task NotifyDesireLimitAsync() =>
        NotifyAsync(title: "", $"特に欲しいものの登録数は{Model.MaxDesireItemCount}個までです", layer: LayerType.Middle);

    async Task RegisterDesireAsync()
    {
        var selection = Model.Selection;
        // On screens above, a picked wish may have been taken back or made a plain one.
        foreach (var pick in selection.SelectItems.Where(pick => !IsDesired(pick.ItemId)).ToList()) selection.RemoveSelectItem(pick.ItemId);
        if (selection.IsChangedSelection(isCompareOrder: false))
        {
            // Chosen before the update, while the old counts stand. With 2 registered, 3 selected
            // counts as adding; 2 with one swapped, or fewer, counts as changing.
            var toast = Model.DesireItemCount == 0 ? "特に欲しいものを登録しました"
                : selection.GetRegisteredItemCount() < selection.GetSelectItemCount() ? "特に欲しいものを追加しました"
                : "特に欲しいものを変更しました";
            var added = selection.GetAddedSelectItems().Select(item => item.ItemId).ToList();
            var dropped = selection.GetDeselectItemIds();
            // WaitAsync gives up the wait when the session ends, but doesn't cancel the request. A
            // refusal shows no toast here, and the mode is left all the same.
            if (await UserModel.Wishlist.UpdateDesireAsync(added, dropped).WaitAsync(Gone)) Service.Header.AddToast(toast, ToastTag.WishList);
        }
        await LeaveSelectDesireAsync();
    }

    /// <summary>Whatever the server hasn't taken is undone.</summary>
    Task LeaveSelectDesireAsync()
    {
        // Once the session has ended, OnDispose has seen to the marks and there is no screen left
        // to show.
        Gone.ThrowIfCancellationRequested();
        UserModel.Wishlist.UndoWishPropertyTable();
        Model.Mode = Mode.NORMAL;
        Model.Selection.ResetSelectionList();
        return ShowAsync();
    }
}
