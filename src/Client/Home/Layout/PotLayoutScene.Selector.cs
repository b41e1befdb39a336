/*
 * Opens the selector below the room and turns what it reports into work for the rest of the scene.
 * Buttons arrive in OnAction, picked entries go to SelectItemAsync, and a new category or group
 * passes through BeginTab. Category and the list refreshes read selector, so OpenSelectorAsync has
 * to assign it first. Reset and undo change the room, and so go through UpdateTaskAsync inside
 * Run.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

// The screen below the room: its buttons, tabs, lists and filters.
public sealed partial class PotLayoutScene
{
    LayoutCategory Category => selector.CategoryProperty.CurrentValue;

    async Task OpenSelectorAsync()
    {
        // Both must hold: the model tries items on, and the player came from one of these five
        // scenes. From elsewhere the selector gets false even during a try-on.
        var isTryOn = model.IsTryOn() && SceneHandler.BeforeScene
            is SceneType.Shop or SceneType.Vip or SceneType.PeloraTree or SceneType.Pot or SceneType.BivarsTour;
        selector = await OpenAsync<PotLayoutItemSelectLayer>();
        selector.Setup(model, GetCategoryItems, () => CountThemesAsync(model), isTryOn, Master.Setting.Category);
        selector.SetValidFilter(model.SortingParam.IsValidFilter);
        selector.SideMenu.SetCoordCount(UserModel.Pot.CoordSaveCount.Select(count => (count, UserModel.Pot.CoordSaveLimit)));
        selector.OnActionEvent.Subscribe(OnAction).AddTo(stay!);
        selector.ItemSelected.Subscribe(id => SelectItemAsync(id).Forget(Left)).AddTo(stay!);
        selector.CategoryProperty.Subscribe(ChangedMainCategory).AddTo(stay!);
        selector.GroupProperty.Subscribe(_ => BeginTab()).AddTo(stay!);
    }

    void OnAction(LayoutAction action)
    {
        switch (action)
        {
            case LayoutAction.Close: Run(action, CloseAsync); break;
            case LayoutAction.Apply: Run(action, LayoutApplyAsync); break;
            case LayoutAction.Filter: OpenFilter(model, showsThemes: Category == LayoutCategory.THEME, ShowFiltered); break;
            case LayoutAction.Reset: Run(action, () => UpdateTaskAsync(() => ChangeLayoutAsync(RoomSlots.StarterItems))); break;
            case LayoutAction.Undo: Run(action, () => UpdateTaskAsync(UndoEquipsAsync)); break;
            case LayoutAction.CoordSave: Run(action, SaveCoordinateAsync); break;
            case LayoutAction.CoordDelete: ToggleDeleteMode(); break;
            case LayoutAction.CoordReload: Run(action, LoadRoomSetsAsync); break;
            case LayoutAction.CoordGroupEdit: Run(action, () => groupEditor.EditAsync(selector.GroupProperty.CurrentValue)); break;
            case LayoutAction.SpringPause or LayoutAction.SpringResume: PauseSprings(action == LayoutAction.SpringPause); break;
            case LayoutAction.ShowUi or LayoutAction.HideUi: OnShowUi(action == LayoutAction.ShowUi); break;
            case LayoutAction.SavePhotoLocal: Run(action, () => UpdateTaskAsync(SavePotPhotoAsync)); break;
            // Only the property flips here; the subscription made in CreateOverviewAsync opens or
            // closes the picture.
            case LayoutAction.ZoomMode: model.OverviewMode.Value = !model.OverviewMode.Value; break;
            // The assignment's value is the new state. IsPelorinOn starts as true, so the first
            // press passes false and the avatars jump out.
            case LayoutAction.PelorinOnOff: utility.PotAvorinONOFF(model.IsPelorinOn.Value = !model.IsPelorinOn.Value); break;
        }
    }

    void OnShowUi(bool show)
    {
        if (!show) CloseFavoriteToggle();
        // OverviewMode keeps its value while the interface is hidden, so showing it again brings
        // back an overview that was open.
        ShowOverview(show && model.OverviewMode.Value);
        SetShowDecoLeftOverhead(show);
    }

    void ChangedMainCategory(LayoutCategory category)
    {
        CloseFavoriteToggle();
        BeginTab();
        // A category without a slot leaves the camera where it is.
        MoveCameraToItemPosition(RoomSlots.GetItemType(category));
        ShowMissingPlayer();
    }

    /// <summary>Each tab and each group of room sets begins without delete marks. Sets that were refused are asked for again.</summary>
    void BeginTab()
    {
        model.ExitForcelyCoordDeleteMode();
        if (Category == LayoutCategory.COORDBOOK && !model.IsBookLoaded) Run(LayoutAction.CoordReload, RetryRoomSetsAsync);
    }

    /// <summary>
    /// Depends on the tab and on the room, so both ChangedMainCategory and ShowLayoutState call it.
    /// </summary>
    void ShowMissingPlayer() => selector.SetActiveMissingPlayerItem(Category == LayoutCategory.Sound && !potLayouter.HasPlayerItem());

    /// <summary>
    /// Handed to the selector as a function, so each call sees the room as it is then: WEARING is
    /// built from CurrentLayout, unloaded entries included.
    /// </summary>
    LayoutDisplayItem[] GetCategoryItems(LayoutCategory category) => category == LayoutCategory.WEARING
        ? model.GetPlacingDisplayItems(CurrentLayout.Select(item => item.ItemId), enableFrame: true)
        : model.GetDisplayItems(category);

    void ShowFiltered()
    {
        selector.SetValidFilter(model.SortingParam.IsValidFilter);
        selector.ForceUpdateList();
    }

    async Task ShowItemNameAsync(ClientItemMst item) =>
        (await OpenAsync<DiplayItemName>(LayerType.Back)).Setup(selector.ItemNamePositionY, item.Name);
}
