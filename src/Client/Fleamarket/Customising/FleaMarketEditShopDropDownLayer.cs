/*
 * Turns taps on four menu buttons into streams through the base's Choosing. That closes the sheet
 * before passing the tap on, so whatever a subscriber opens comes up while this menu is already
 * closing.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>What can be changed of the own store.</summary>
[Screen(SubLayerType.FleaMarketEditShopDropDownLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class FleaMarketEditShopDropDownLayer : AbstractFleaMarketSheet
{
    [FromTemplate] Q7Button cancelDisplayModeBtn = null!, changeInteriorBtn = null!, editTitleBtn = null!, editStoreMessageBtn = null!;

    public Observable<Unit> CancelDisplayModeChosen => Choosing(cancelDisplayModeBtn);
    public Observable<Unit> ChangeInteriorChosen => Choosing(changeInteriorBtn);
    public Observable<Unit> EditTitleChosen => Choosing(editTitleBtn);
    public Observable<Unit> EditStoreMessageChosen => Choosing(editStoreMessageBtn);
}
