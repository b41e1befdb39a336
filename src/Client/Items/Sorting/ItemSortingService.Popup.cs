/*
 * Opens the sorting popup for the various lists and passes on what the player confirms. The public
 * methods differ in the choices they offer and end in OpenSortingAsync, which fills the popup and
 * remembers the settings and callback of the latest list. On confirmation Apply reads the popup
 * into a copy, closes it and lets SaveSortingParam store the copy and call back if something
 * changed.
 */
namespace Varnel.Ostrel.Items;

using static ItemFilterType;

public sealed partial class ItemSortingService
{
    /// <summary>
    /// The popup already subscribed to, so that reusing it doesn't subscribe twice.
    /// </summary>
    ItemSortingLayer? sortingLayer;
    /// <summary>
    /// The settings as they were on opening, which Apply compares with the confirmed ones.
    /// </summary>
    ItemSortingParameter currentParam = new();
    Action<ItemSortingParameter>? onChanged;

    /// <summary>For closets and the room.</summary>
    public void OpenSortingLayer(ItemSortingParameter param, Action<ItemSortingParameter> onChanged) =>
        OpenSorting(param, onChanged, new(Normal, ItemSortType.Default));

    public void OpenSortingForItemTheme(ItemSortingParameter param, Action<ItemSortingParameter> onChanged) => OpenSorting(param, onChanged,
        new(Normal, ItemSortType.Default, ItemSortType.Rarity | ItemSortType.Stock | ItemSortType.Favorite, ItemSortType.Release));

    /// <summary>For the editors, whose items and themes share their filters but not their order.</summary>
    /// <param name="onChanged">Gets the new settings of the items and of the themes.</param>
    public void OpenSortingWithThemes(
        bool showsThemes, ItemSortingParameter items, ItemSortingParameter themes,
        Action<ItemSortingParameter, ItemSortingParameter> onChanged)
    {
        // The popup shows the shared filters with the order of the visible list. If items go by
        // Get and themes by Release, a new rarity filter reaches both, but a new order only the
        // visible one.
        if (showsThemes) OpenSortingForItemTheme(items.WithOrderOf(themes), changed => onChanged(Share(changed, items), changed));
        else OpenSortingLayer(items, changed => onChanged(changed, Share(changed, themes)));

        ItemSortingParameter Share(ItemSortingParameter changed, ItemSortingParameter other)
        {
            // Takes the other list's screen along with its order, so the settings are stored under
            // that screen's name.
            var shared = changed.WithOrderOf(other);
            // No callback here, as the caller reports both lists at once.
            SaveSortingParam(other, shared, onChanged: null);
            return shared;
        }
    }

    /// <summary>For the player's own inventory.</summary>
    public void OpenSortingWithLockStatus(ItemSortingParameter param, Action<ItemSortingParameter> onChanged) =>
        OpenSorting(param, onChanged, new(Normal | ItemFilterType.LockStatus, ItemSortType.Default, ItemSortType.Favorite));

    public void OpenSoritngForCatalog(ItemSortingParameter param, Action<ItemSortingParameter> onChanged) =>
        OpenSorting(param, onChanged, new(Normal, ItemSortType.Release));

    public void OpenSortingLayerOnOtherUserInventory(ItemSortingParameter param, Action<ItemSortingParameter> onChanged) =>
        OpenSorting(param, onChanged,
            new(Normal, ItemSortType.Release | ItemSortType.Rarity | ItemSortType.Stock | ItemSortType.Recommend));

    /// <summary>For the gachas that have ended.</summary>
    public void OpenSortingLayerOnGachaList(ItemSortingParameter param, Action<ItemSortingParameter> onChanged) =>
        OpenSorting(param, onChanged, new(ReleaseYear | Name, ItemSortType.Release, NameFilterTitle: "タイトル"));

    /// <summary>Opens the popup, or gives the open one another list to sort.</summary>
    /// <param name="onChanged">Hears of the confirmed settings if they differ.</param>
    public void OpenSorting(ItemSortingParameter param, Action<ItemSortingParameter> onChanged, ItemSortingChoices choices) =>
        OpenSortingAsync(param, onChanged, choices).Forget();

    /// <summary>Popups that lists still wait for don't outlive their scene.</summary>
    public void Unload() => layerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.ItemSorting, SubLayerType.ObtailRouteSelect);

    async Task OpenSortingAsync(ItemSortingParameter param, Action<ItemSortingParameter> onChanged, ItemSortingChoices choices)
    {
        var layer = await layerHandler.OpenAsync<ItemSortingLayer>();
        layer.Setup(param, obtainRouteHolder.GetKeys(param.ObtainRouteFilter), choices);
        // A copy, so that later changes to the caller's settings don't blur the comparison.
        currentParam = new(param);
        this.onChanged = onChanged;
        // The handlers read the fields when they run, so an open popup serves its new list without
        // subscribing again.
        if (layer == sortingLayer) return;

        sortingLayer = layer;
        layer.OpenObtainRouteObservable.SubscribeFlow(() => OpenObtainRouteSelectAsync(layer)).AddTo(layer);
        layer.ApplyObservable.Subscribe(_ => Apply(layer)).AddTo(layer);
    }

    /// <summary>
    /// Saves nothing itself: the picked routes go back to the sorting popup and count once that is
    /// confirmed.
    /// </summary>
    async Task OpenObtainRouteSelectAsync(ItemSortingLayer layer)
    {
        var picker = await layerHandler.OpenAsync<ObtainRouteFilterLayer>();
        picker.Setup(obtainRouteHolder.Keys, layer.ObtainRoutes, layer.SetObtainRoute);
    }

    void Apply(ItemSortingLayer layer)
    {
        // Starts from a copy, so that what the popup doesn't set is kept and currentParam stays as
        // it was for the comparison.
        var changed = new ItemSortingParameter(currentParam);
        layer.Read(changed);
        layer.Close();
        SaveSortingParam(currentParam, changed, onChanged);
    }
}
