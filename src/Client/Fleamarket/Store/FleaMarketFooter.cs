/*
 * Draws the own store's buttons from the model and passes their taps out as streams. Show copies
 * the model's state and keeps nothing, so it has to be called again after each change to the
 * listings, the revenue or the store. The withdrawal mode and the footer's visibility are set by
 * their own methods, and Show leaves both as they are.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>The buttons of the own store. While listings are withdrawn, only the one that ends that shows.</summary>
[Screen(SubLayerType.FleaMarketFooter, LayerType.Middle)]
public sealed class FleaMarketFooter : AbstractSubLayer
{
    [FromTemplate] Q7Button displayItemBtn = null!, editShopBtn = null!, visitShopBtn = null!, itemHistoryBtn = null!;
    [FromTemplate] Q7Button cleanupAllSoldOutBtn = null!, updateBtn = null!, closeBtn = null!, disableCancelDisplayItemModeBtn = null!;
    [FromTemplate] ToggledGraphic cancelDisplayMode = null!;
    [FromTemplate] Node displayItemBalloon = null!, closedShopHint = null!;
    [FromTemplate] Label itemNumText = null!;

    public override bool IgnoreBack => true;
    public Observable<Unit> DisplayItemClicked => displayItemBtn.Clicked;
    public Observable<Unit> EditShopClicked => editShopBtn.Clicked;
    public Observable<Unit> VisitShopClicked => visitShopBtn.Clicked;
    public Observable<Unit> ItemHistoryClicked => itemHistoryBtn.Clicked;
    public Observable<Unit> CleanupClicked => cleanupAllSoldOutBtn.Clicked;
    public Observable<Unit> UpdateClicked => updateBtn.Clicked;
    public Observable<Unit> CloseClicked => closeBtn.Clicked;
    public Observable<Unit> LeaveCancelModeClicked => disableCancelDisplayItemModeBtn.Clicked;

    public void Show(FleaMarketModel model)
    {
        displayItemBtn.Interactable = model.IsWithinDisplayLimit;
        // Sold listings can be cleared only while no revenue waits: with one sold out and its
        // revenue unclaimed, the button stays disabled.
        cleanupAllSoldOutBtn.Interactable = model.IsSoldOutExist && !model.CanClaimRevenue;
        closedShopHint.Active = !model.StoreInfo.Purchasable;
        // Never shown together with the hint above: an empty store that is closed gets the hint,
        // an empty one that is open gets the balloon.
        displayItemBalloon.Active = model.ItemCount == 0 && model.StoreInfo.Purchasable;
        itemNumText.Text = $"{model.ItemCount}/{model.EventInfo.MaxItemCount}個";
    }

    public void SetCancelDisplayMode(bool isActive) => cancelDisplayMode.Set(isActive);

    public void SetHideFooter(bool isHide) => Node.Active = !isHide;
}
