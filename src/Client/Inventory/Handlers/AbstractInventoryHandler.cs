namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;

/// <summary>Runs one opening of the inventory or of the cloak: its tabs, lists and sorting. It ends with its screen.</summary>
public abstract class AbstractInventoryHandler<TLayer>(IAppHandlers handlers, InventoryModel model) : AbstractHandler(handlers)
    where TLayer : AbstractInventoryLayer
{
    public InventoryModel Model => model;

    protected TLayer Layer { get; private set; } = null!;
    protected InventoryListHandler ListHandler { get; private set; } = null!;
    protected InventoryFooterHandler FooterHandler { get; private set; } = null!;

    /// <summary>What the player has picked and would lose by leaving now; null for nothing.</summary>
    protected abstract Loss? Loss { get; }

    bool ShowsThemes => model.InventoryCategory == InventoryCategory.THEME;

    /// <summary>Ends when the screen shows its first list. A failure leaves neither the screen nor the loading indicator behind.</summary>
    public async Task StartAsync()
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        try
        {
            await PrepareAsync();
            Layer = await OpenAsync<TLayer>();
            Layer.Closing.Subscribe(_ => Dispose()).AddTo(this);
            var mayLeaveAsync = AskBeforeLoss(Layer, () => Loss);
            Layer.BackPressed.SubscribeFlow(async () =>
            {
                if (await mayLeaveAsync()) await GoBackAsync();
            }).AddTo(this);
            Layer.FilterClicked.Subscribe(_ => OnTapFilterButton()).AddTo(this);
            ListHandler = new(model, Layer, CreateCellActions());
            FooterHandler = new(model, Layer, Master.Setting.Category);
            FooterHandler.Changed.Subscribe(_ => ListHandler.UpdateList()).AddTo(this);
            OnOpened();
            await ShowAsync();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    protected abstract InventoryCellActions CreateCellActions();

    /// <summary>Leaves the screen or its present mode. Nothing is at stake any more.</summary>
    protected abstract Task GoBackAsync();

    /// <summary>Runs before the screen opens.</summary>
    protected virtual Task PrepareAsync() => Task.CompletedTask;

    /// <summary>Wires what only this kind of screen has.</summary>
    protected abstract void OnOpened();

    /// <summary>Shows the model's mode, tabs and items anew.</summary>
    protected Task ShowAsync()
    {
        Layer.SetMode(model);
        Layer.UpdateFilterButton(model.SortingParam.IsValidFilter);
        FooterHandler.Show();
        return ListHandler.UpdateListAsync();
    }

    protected static Loss LossOf(string question, string keep) => new(question, Yes: "破棄する", No: keep, LayerType.Middle);

    void OnTapFilterButton()
    {
        var sorting = Service.Sorting;
        if (!model.IsMyInventory) sorting.OpenSortingLayerOnOtherUserInventory(model.SortingParam, OnChangeSortingParam);
        else if (ShowsThemes)
            sorting.OpenSortingForItemTheme(model.SortingParam.WithOrderOf(model.CurrentThemeSortingParam), OnChangeSortingParam);
        else sorting.OpenSortingWithLockStatus(model.SortingParam, OnChangeSortingParam);
    }

    /// <summary>The plain lists and the theme list share their filters, but each keeps its own order.</summary>
    void OnChangeSortingParam(ItemSortingParameter changed)
    {
        if (this.Live() == null) return;

        var other = ShowsThemes ? model.SortingParam : model.CurrentThemeSortingParam;
        var shared = changed.WithOrderOf(other);
        model.SortingParam = ShowsThemes ? shared : new(changed);
        model.CurrentThemeSortingParam = ShowsThemes ? new(changed) : shared;
        // Another player's inventory has no themes, and must leave the setting of the player's own alone.
        if (model.IsMyInventory) Service.Sorting.SaveSortingParam(other, shared, onChanged: null);

        Layer.UpdateFilterButton(model.SortingParam.IsValidFilter);
        ListHandler.UpdateList(onlySorting: true);
    }
}
