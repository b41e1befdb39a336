namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

// The screen below the room: its buttons, tabs, lists and filters.
public sealed partial class PotLayoutScene
{
    /// <summary>The buttons whose flow is running. They take no second tap.</summary>
    readonly HashSet<LayoutAction> runningActions = [];

    DiplayItemName? nameBanner;

    LayoutCategory Category => selector.CategoryProperty.CurrentValue;

    async Task OpenSelectorAsync()
    {
        var isTryOn = model.IsTryOn() && TryOnScenes.Contains(SceneHandler.BeforeScene);
        selector = await OpenAsync<PotLayoutItemSelectLayer>();
        selector.Setup(model, GetCategoryItems, GetThemeItemsAsync, isTryOn, Master.Setting.Category);
        selector.SetValidFilter(model.SortingParam.IsValidFilter);
        selector.OnActionEvent.Subscribe(OnAction).AddTo(room!);
        selector.ItemSelected.Subscribe(id => SelectItemAsync(id).Forget(Left)).AddTo(room!);
        selector.CategoryProperty.Subscribe(ChangedMainCategory).AddTo(room!);
        selector.GroupProperty.Subscribe(_ => model.CoordDeleteMode = false).AddTo(room!);
    }

    void OnAction(LayoutAction action)
    {
        switch (action)
        {
            case LayoutAction.Close: Run(action, CloseAsync); break;
            case LayoutAction.Apply: Run(action, LayoutApplyAsync); break;
            case LayoutAction.Filter: OnFilter(); break;
            case LayoutAction.Reset: Run(action, () => UpdateTaskAsync(() => ChangeLayoutAsync(RoomSlots.StarterItems))); break;
            case LayoutAction.Undo: Run(action, () => UpdateTaskAsync(UndoEquipsAsync)); break;
            case LayoutAction.CoordSave: Run(action, SaveCoordinateAsync); break;
            case LayoutAction.CoordDelete: ToggleDeleteMode(); break;
            case LayoutAction.CoordReload: Run(action, LoadRoomSetsAsync); break;
            case LayoutAction.CoordGroupEdit: Run(action, OpenGroupMenuAsync); break;
            case LayoutAction.SpringPause or LayoutAction.SpringResume: PauseSprings(action == LayoutAction.SpringPause); break;
            case LayoutAction.ShowUi or LayoutAction.HideUi: OnShowUi(action == LayoutAction.ShowUi); break;
            case LayoutAction.SavePhotoLocal: Run(action, () => UpdateTaskAsync(SavePotPhotoAsync)); break;
            case LayoutAction.ZoomMode: model.OverviewMode.Value = !model.OverviewMode.Value; break;
            case LayoutAction.PelorinOnOff: utility.PotAvorinONOFF(model.IsPelorinOn.Value = !model.IsPelorinOn.Value); break;
        }
    }

    void Run(LayoutAction action, Func<Task> flow)
    {
        if (runningActions.Add(action)) RunAsync().Forget(Left);

        async Task RunAsync()
        {
            using var running = Disposable.Create(() => runningActions.Remove(action));
            await flow();
        }
    }

    void OnShowUi(bool show)
    {
        if (!show) CloseFavoriteToggle();
        ShowOverview(show && model.OverviewMode.Value);
        SetShowDecoLeftOverhead(show);
    }

    void ChangedMainCategory(LayoutCategory category)
    {
        CloseFavoriteToggle();
        model.CoordDeleteMode = false;
        MoveCameraToItemPosition(RoomSlots.GetItemType(category));
        ShowMissingPlayer();
    }

    void ShowMissingPlayer() => selector.SetActiveMissingPlayerItem(Category == LayoutCategory.Sound && !potLayouter.HasPlayerItem());

    LayoutDisplayItem[] GetCategoryItems(LayoutCategory category) => category == LayoutCategory.WEARING
        ? model.GetPlacingDisplayItems(CurrentLayout.Select(item => item.ItemId), enableFrame: true)
        : model.GetDisplayItems(category);

    async Task<int> GetThemeItemsAsync()
    {
        if (!model.IsThemeSortChange(model.ThemeSortingParam, out var count)) return count;

        using var indicator = await LayerHandler.HoldLoadingAsync();
        return await model.GetThemeDisplayItemsCountExceptCloakItem(model.ThemeSortingParam);
    }

    void OnFilter() => Service.Sorting.OpenSortingWithThemes(
        Category == LayoutCategory.THEME, model.SortingParam, model.ThemeSortingParam, (items, themes) =>
        {
            (model.SortingParam, model.ThemeSortingParam) = (items, themes);
            selector.SetValidFilter(items.IsValidFilter);
            selector.ForceUpdateList();
        });

    async Task ShowItemNameAsync(ClientItemMst item)
    {
        var banner = await OpenAsync<DiplayItemName>(LayerType.Back);
        nameBanner.Live()?.Close(force: true);
        nameBanner = banner;
        banner.Setup(selector.ItemNamePositionY, item.Name);
    }

    async Task ShowToggleFavoriteItemAsync(ClientItemMst item)
    {
        if (model.IsTryOn()) return;

        var open = LayerHandler.Find<ToggleFavoriteItemLayer>();
        var toggle = open ?? await OpenAsync<ToggleFavoriteItemLayer>();
        toggle.Follow(UserModel.Wishlist, item.Id, onChange: selector.UpdateSelect);
        toggle.Setup(selector.CategoriesFooterHeight - 1, shouldPlayAnimation: open == null);
    }

    void CloseFavoriteToggle() => LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.ToggleFavoriteItemLayer);
}
