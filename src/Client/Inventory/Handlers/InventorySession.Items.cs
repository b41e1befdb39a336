/*
 * Routes what the player does with a cell, according to the listing and the model's mode.
 * OnSelectItem opens an item detail whose buttons call back into OnTapSelect, OnTapPresent,
 * OnTapRecycle or OnTapDesire, while the cell's own controls reach OnToggleSelect and
 * CheckItemAsync directly. They share the model's selection and its recycle items. A single pick
 * leaves through OnRequestPresent, and an item to be sold through the listing's OnSelected.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;

/// <summary>What the player does with single items.</summary>
sealed partial class InventorySession
{
    /// <summary>Gifts go to friends only.</summary>
    bool IsRestricted => !Model.IsMyInventory && Model.Profile!.FriendStatus != FriendStatus.Friend;

    protected override InventoryCellActions CreateCellActions() => new()
    {
        Select = OnSelectItem,
        ToggleSelect = OnToggleSelect,
        Check = (itemId, select) => CheckItemAsync(itemId, select).Forget(Gone),
        ToggleWish = OnToggleWish,
        ToggleLock = UserModel.Wishlist.ToggleItemLock,
        AddDesire = OpenSelectDesire,
    };

    /// <summary>
    /// Returns the first reason that applies, or null when the item may be given. At least one copy
    /// must be unequipped: of 3 in stock, 2 equipped pass and 3 equipped don't.
    /// </summary>
    static string? WhyNotPresent(CellItemData cell) =>
        !cell.Master.IsPresent ? "贈ることが出来ないアイテムです。"
        : cell.UserItem.Stock < 2 ? "2個以上もっていないと\n贈ることは出来ません。"
        : cell.EquipedCount >= cell.UserItem.Stock ? "このアイテムは使用中のため\n贈ることは出来ません。"
        : null;

    /// <summary>
    /// Keeps the same rules of stock and use as for gifts, but asks the item's recycle flag.
    /// </summary>
    static string? WhyNotRecycle(CellItemData cell) =>
        !cell.Master.IsRecycle ? "リサイクル出来ないアイテムです。"
        : cell.UserItem.Stock < 2 ? "2個以上もっていないと\nリサイクルは出来ません。"
        : cell.EquipedCount >= cell.UserItem.Stock ? "このアイテムは使用中のため\nリサイクルは出来ません。"
        : null;

    /// <summary>For the buttons of an item's detail, which may outlast the inventory.</summary>
    Action WhileOpen(Action action) => () =>
    {
        if (this.Live() != null) action();
    };

    void OnSelectItem(CellItemData cell)
    {
        // A listing takes precedence over every mode. OnTapDesire is passed without WhileOpen
        // because it checks for a closed screen itself.
        if (Listing != null) OpenListingAsync(Listing, cell).Forget(Gone);
        else if (Model.Mode == Mode.SELECT_DESIRE) Service.ItemDetail.OpenForDesire(cell.Id, OnTapDesire);
        else if (Model.Mode is Mode.PRESENT or Mode.MULTI_SELECT or Mode.ONLY_FRUIT or Mode.FLEA_MARKET or Mode.FLEA_MARKETSELECT)
        {
            Service.ItemDetail.OpenForSelect(
                cell.Id,
                isInteractable: CanSelect(cell),
                isSelectButtonActive: !Model.Selection.IsSelectedItem(cell.Id),
                Model.IsContinuousSelect,
                isPresent: Model.Mode == Mode.PRESENT,
                WhileOpen(() => OnTapSelect(cell)));
        }
        else
        {
            // In another player's inventory the detail gets no recycle action.
            var recycle = Model.IsMyInventory ? WhileOpen(() => OnTapRecycle(cell)) : null;
            Service.ItemDetail.OpenForGift(cell.Id, WhileOpen(() => OnTapPresent(cell)), recycle);
        }
    }

    /// <summary>
    /// OnSelectItem asks this for five modes only, so the last arm stands for PRESENT and
    /// FLEA_MARKET, where the item must be fit for a gift. The limit matters only to a continuous
    /// selection, since a single pick replaces the one before.
    /// </summary>
    bool CanSelect(CellItemData cell) => Model.Mode switch
    {
        Mode.MULTI_SELECT or Mode.FLEA_MARKETSELECT => !Model.IsContinuousSelect || !Model.IsSelectionFull,
        Mode.ONLY_FRUIT => cell.Master.Category == ItemCategory.PelorinFruit && cell.UserItem.Stock > 0,
        _ => WhyNotPresent(cell) == null && !IsRestricted,
    };

    void OnTapSelect(CellItemData cell)
    {
        // A single pick has no recipient yet, so it carries an empty UserInfo; OnTapPresent fills
        // in the owner of the inventory shown, if there is one.
        if (Model.IsContinuousSelect) OnToggleSelect(cell);
        else HandOver(cell, new(new UserInfo()));
    }

    void OnToggleSelect(CellItemData cell)
    {
        Model.ToggleSelect(cell.Id);
        ListHandler.UpdateListElement();
        Layer.UpdateSelection(Model);
    }

    void OnTapPresent(CellItemData cell)
    {
        if (WhyNotPresent(cell) is { } reason) NotifyAsync(title: "", reason).Forget(Gone);
        else HandOver(cell, new(Model.Profile?.UserInfo ?? new()));
    }

    /// <summary>Makes the item the whole selection and reports it, unless it was picked before the inventory opened.</summary>
    void HandOver(CellItemData cell, PresentSettingParams recipient)
    {
        // Cleared first, so that no earlier pick is reported along with this one. For an item
        // picked before the inventory opened the list of ids is empty, and the callback runs all
        // the same.
        Model.Selection.ClearSelectItem();
        Model.Selection.AddSelectItem(cell.Id);
        OnRequestPresent?.Invoke(recipient, [.. Model.Selection.GetAddedSelectItems().Select(item => item.ItemId)]);
    }

    void OnTapRecycle(CellItemData cell)
    {
        if (WhyNotRecycle(cell) is { } reason) NotifyAsync(title: "", reason).Forget(Gone);
        else if (Model.Mode == Mode.NORMAL)
        {
            // Added before the mode changes, so that the first list in recycle mode already finds
            // it picked.
            Model.AddRecycleItem(cell.Id);
            EnterRecycleMode();
        }
    }

    async Task CheckItemAsync(string itemId, bool select)
    {
        // Other modes match no case and only get their cells redrawn.
        switch (Model.Mode, select)
        {
            case (Mode.RECYCLE, true):
                // The item joins only when UnlockAsync returns true. Otherwise the redraw below
                // shows the cell from the unchanged model again.
                if (await Service.ItemDetail.UnlockAsync(itemId, UnlockQuestions.ToRecycle)) Model.AddRecycleItem(itemId);
                break;
            case (Mode.RECYCLE, false):
                Model.RemoveRecycleItem(itemId);
                break;
            // Must stand before the plain case for PRESENT, which would take the item without a
            // look at the limit. It returns without a redraw.
            case (Mode.PRESENT, true) when Model.Selection.GetSelectItemCount() >= PresentHandler.MAX_ITEMNUM:
                await NotifyAsync(title: "", PresentHandler.FullMessage);
                return;
            case (Mode.PRESENT, true):
                Model.Selection.AddSelectItem(itemId);
                break;
            case (Mode.PRESENT, false):
                Model.Selection.RemoveSelectItem(itemId);
                break;
        }
        ListHandler.UpdateListElement();
    }

    async Task OpenListingAsync(FleaMarketListing listing, CellItemData cell)
    {
        // Stops when there are no conditions for the item, or when the inventory has closed during
        // the wait.
        if (await listing.GetConditionInfo(cell.Id) is not { } terms || this.Live() == null) return;

        // An item already selected opens with its button inactive. The chosen price goes to the
        // listing with the item's id, and the selection here stays as it is.
        Service.ItemDetail.OpenForDisplayFleaMarketItem(
            terms.ItemDetail, cell.Master, terms.MinPrice, terms.MaxPrice, terms.MinMarketPrice, terms.MaxMarketPrice,
            isInteractable: terms.CanDisplay || terms.Available,
            isButtonActive: !Model.Selection.IsSelectedItem(cell.Id),
            isChangePrice: false,
            price => listing.OnSelected(price, cell.Id));
    }
}
