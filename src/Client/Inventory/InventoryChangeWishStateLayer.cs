namespace Varnel.Ostrel.Inventory;

/// <summary>Asks what to do with an item that the player wants above all.</summary>
[Screen(SubLayerType.InventoryChangeWishStateLayer, LayerType.Middle, LayerStyle.Sheet, Overlap = true)]
public sealed class InventoryChangeWishStateLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button deleteWishButton = null!;
    [FromTemplate] Q7Button changeDesireToWishButton = null!;

    public Observable<Unit> DeleteWishObservable => deleteWishButton.Clicked;
    public Observable<Unit> ChangeDesireToWishObservable => changeDesireToWishButton.Clicked;
}
