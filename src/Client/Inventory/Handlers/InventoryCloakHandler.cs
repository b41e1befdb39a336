/*
 * Collects the items to move in a selection on a model of its own, and sends them as one move when
 * the player applies it. Taps reach OnToggleSelect from the cell or through the item's detail, and
 * change nothing but that selection. Going back and applying both end in Close, which reports to
 * the inventory before the layer goes, so that the inventory can take over the tabs and sorting.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>One visit of the cloak: puts the picked items into it, or takes them out.</summary>
public sealed class InventoryCloakHandler(IAppHandlers handlers, InventoryModel model)
    : AbstractInventoryHandler<InventoryCloakLayer>(handlers, model)
{
    readonly Signal<Unit> closed = new();

    /// <summary>The player has left, with or without a change. The model holds the tabs and the sorting last shown.</summary>
    public Observable<Unit> Closed => closed;

    protected override Loss? Loss => !Model.Selection.IsChangedSelection(isCompareOrder: true) ? null
        : PutsIn ? LossOf("クロークへの登録は完了していません\nこのまま戻ると\n登録内容は破棄されます", "登録を続ける")
        : LossOf("クロークからの解除は完了していません\nこのまま戻ると\n解除内容は破棄されます", "解除を続ける");

    bool PutsIn => Model.Mode == Mode.CLOAK_IN;

    public static string FullMessage(int limit) => $"クロークへの登録数は{limit}個までです";

    protected override InventoryCellActions CreateCellActions() => new() { Select = OnSelectItem, ToggleSelect = OnToggleSelect };

    protected override void OnOpened() => Layer.ApplyClicked.SubscribeFlow(ApplyAsync).AddTo(this);

    protected override Task GoBackAsync()
    {
        Close();
        return Task.CompletedTask;
    }

    void OnSelectItem(CellItemData cell) => Service.ItemDetail.OpenForSelect(
        cell.Id,
        isInteractable: !Model.IsSelectionFull,
        isSelectButtonActive: !Model.Selection.IsSelectedItem(cell.Id),
        isContinuousSelect: true,
        isPresent: false,
        () => OnToggleSelect(cell));

    void OnToggleSelect(CellItemData cell)
    {
        // The item's detail holds this callback and may outlast the screen.
        if (this.Live() == null) return;

        // Equipped items can't be put in. The items already inside are part of the selection, so
        // with a limit of 100 and 98 inside, two more can be picked before the toast appears.
        if (PutsIn && cell.EquipedCount > 0) Service.Header.AddToast(InventoryModel.GetCloakInToastMessage(cell));
        else if (!Model.ToggleSelect(cell.Id) && PutsIn) Service.Header.AddToast(FullMessage(Model.Selection.MaxSelectItemCount));
        ListHandler.UpdateListElement();
        Layer.UpdateSelection(Model);
    }

    /// <summary>The items move at once; only the toast waits for the server.</summary>
    async Task ApplyAsync()
    {
        var moved = Model.Selection.GetAddedSelectItems().Select(item => item.ItemId).ToList();
        // The move starts before Close, because Closed makes the inventory list its items again,
        // and it has to find them moved already.
        var moving = UserModel.OwnItem.UpdateItemCloak(moved, isInsideCloak: PutsIn);
        Close();
        if (!await moving.SucceedsAsync()) return;

        if (PutsIn) Service.Header.AddToast($"{moved.Count}個のアイテムをクロークに入れました。", ToastTag.AddInventoryCloak);
        else Service.Header.AddToast($"{moved.Count}個のアイテムをもちものに戻しました。", ToastTag.RemoveInventoryCloak);
    }

    void Close()
    {
        // Closing the layer disposes this handler, and the inventory's subscription is tied to the
        // handler's life, so the report has to come first.
        closed.Raise(Unit.Default);
        Layer.Close(force: true);
    }
}
