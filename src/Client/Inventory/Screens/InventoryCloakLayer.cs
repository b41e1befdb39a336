/*
 * Serves both directions of the cloak with one layout, the mode deciding which of two apply
 * buttons and headers is shown. SetMode sets the direction and ends with UpdateSelection, which
 * must be called again after each change of the selection, as nothing here subscribes to it.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>Picks the items that go into the cloak, or come out of it.</summary>
[Screen(SubLayerType.InventoryCloakLayer, LayerType.Middle, LayerStyle.Page, Overlap = true)]
public sealed class InventoryCloakLayer : AbstractInventoryLayer
{
    [FromTemplate] InventoryApplyButton cloakInButton = null!;
    [FromTemplate] InventoryApplyButton cloakOutButton = null!;

    /// <summary>
    /// Only one of the buttons is active at a time, so a listener learns the direction from the
    /// model's mode.
    /// </summary>
    public Observable<Unit> ApplyClicked => cloakInButton.Clicked.Merge(cloakOutButton.Clicked);

    public override void SetMode(InventoryModel model)
    {
        var putsIn = model.Mode == Mode.CLOAK_IN;
        cloakInButton.Node.Active = putsIn;
        cloakOutButton.Node.Active = !putsIn;
        if (putsIn) UpdateHeaderTitleText("クロークに入れるアイテムを選んでください", "※クロークに入れたアイテムは着せ替え、模様替えで表示されなくなります");
        else UpdateHeaderTitleText("\nクロークから出したいアイテムを選んでください", "");
        UpdateSelection(model);
    }

    public void UpdateSelection(InventoryModel model)
    {
        var selection = model.Selection;
        var button = model.Mode == Mode.CLOAK_IN ? cloakInButton : cloakOutButton;
        // Order is compared too, so the check is not limited to which items are picked.
        button.UpdateApplyButton(
            selection.IsChangedSelection(isCompareOrder: true), selection.GetSelectItemCount(), selection.MaxSelectItemCount);
    }
}
