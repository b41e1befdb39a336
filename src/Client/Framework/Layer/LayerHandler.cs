namespace Corvel.Layer;

/// <summary>The stack of screens: layers over one another, each with its open screens in their order.</summary>
public sealed class LayerHandler<TLayerKey, TSubKey>(Vector2 defaultResolution) where TLayerKey : struct, Enum where TSubKey : struct, Enum
{
    readonly SortedList<int, Layer<TLayerKey, TSubKey>> layerOrder = [];
    readonly OrderedDictionary<TLayerKey, Layer<TLayerKey, TSubKey>> layers = [];
    readonly HashSet<TLayerKey> safeAreaLayers = [];
    readonly SafeAreaHandler safeAreaHandler = new(defaultResolution, new(Screen.Width, Screen.Height), Screen.SafeArea);

    public Vector2 DefaultResolution => defaultResolution;
    public SafeAreaSize SafeAreaSize => safeAreaHandler.SafeAreaSize;

    /// <summary>While set, back keys do nothing, and taps on curtains only where nothing else closes the screen.</summary>
    public bool IgnoreBackKey { get; set; }

    public void AddLayer(TLayerKey layerType, int sortingOrder, Node canvasRoot, bool safeArea)
    {
        if (layerOrder.ContainsKey(sortingOrder))
            throw new ArgumentException($"[LayerHandler] same order already exists. order => {sortingOrder}");

        var layer = AddLayer(layerType, sortingOrder, canvasRoot, CanvasKind.Overlay);
        layerOrder.Add(sortingOrder, layer);
        if (safeArea) safeAreaLayers.Add(layerType);
        SafeAreaReduction(layerType, layer.Parent);
    }

    /// <summary>A layer of a scene. It takes no part in the order and gets no back key.</summary>
    public Layer<TLayerKey, TSubKey> AddLayer(TLayerKey layerType, int sortingOrder, Node canvasRoot, CanvasKind kind)
    {
        if (layers.ContainsKey(layerType)) throw new ArgumentException($"[LayerHandler] same key already exists. key => {layerType}");

        return layers[layerType] = new(layerType, sortingOrder, canvasRoot, kind);
    }

    public async Task RemoveLayer(TLayerKey layerType)
    {
        if (!layers.TryGetValue(layerType, out var layer)) return;

        await RemoveAll(layerType, force: true);
        layer.Dispose();
        layers.Remove(layerType);
        if (layerOrder.IndexOfValue(layer) is >= 0 and var at) layerOrder.RemoveAt(at);
    }

    public Layer<TLayerKey, TSubKey> GetLayer(TLayerKey layerType) =>
        layers.GetValueOrDefault(layerType) ?? throw new ArgumentException($"[LayerHandler] not found {layerType} layer canvas.");

    public Box? GetLayerCanvasTransform(TLayerKey key) => layers.GetValueOrDefault(key)?.Parent;

    /// <summary>Shows or hides the screens of a layer, but for some.</summary>
    public void SetActiveLayer(bool active, TLayerKey key, params TSubKey[] ignoreKeys) => GetLayer(key).SetActiveLayer(active, ignoreKeys);

    public bool IsActiveLayer(TLayerKey key) => GetLayer(key).ActiveCanvas;

    /// <summary>Opens a screen. Unless they may overlap, one that is open already comes to the front instead.</summary>
    public T Add<T>(TLayerKey layerType, TSubKey key, T? template, bool overlap) where T : AbstractSubLayer<TLayerKey, TSubKey>
    {
        // While the program ends, a flow may outlive the layers.
        if (!Loop.IsRunning) throw new OperationCanceledException();

        var layer = GetLayer(layerType);
        if (!overlap && layer.List.FirstOrDefault(key) is { } open)
        {
            MoveFront(layerType, open);
            return (T)open;
        }
        if (template == null) throw new ArgumentException($"[LayerHandler] template is null. key => {key}");

        var subLayer = (T)template.Clone(layer.Parent);
        subLayer.SetConstParameter(this, layerType, key);
        layer.List.Add(subLayer);
        subLayer.OnOpenInternal().Forget(subLayer.Gone);

        // It lies above what it has opened itself by now. It may also have closed itself.
        if (layer.List.Remove(subLayer)) layer.List.Add(subLayer);
        ResetSiblingIndex();
        return subLayer;
    }

    public T? GetFirst<T>(TLayerKey layerKey, TSubKey subKey) where T : AbstractSubLayer<TLayerKey, TSubKey> =>
        (T?)GetLayer(layerKey).List.FirstOrDefault(subKey);

    public bool Exists(TLayerKey layerKey, TSubKey subKey) => GetLayer(layerKey).List.FirstOrDefault(subKey) != null;

    public bool IsTop(TLayerKey layerKey, TSubKey subKey) => GetLayer(layerKey).List.FirstOrDefault()?.Key.Equals(subKey) == true;

    public bool HasAnySublayer(TLayerKey layerKey) => GetLayer(layerKey).List.SubLayers.Count > 0;

    public void MoveFront(TLayerKey layerType, AbstractSubLayer<TLayerKey, TSubKey> subLayer)
    {
        var list = GetLayer(layerType).List;
        if (list.FirstOrDefault() == subLayer || !list.Remove(subLayer)) return;

        list.Add(subLayer);
        ResetSiblingIndex();
    }

    /// <summary>Closes all open screens of these keys. A forced removal doesn't wait for them.</summary>
    public async Task Remove(bool force, TLayerKey layerKey, params TSubKey[] subKeys)
    {
        var list = GetLayer(layerKey).List;
        var closed = subKeys.SelectMany(key => list.SubLayers.Where(subLayer => subLayer.Key.Equals(key))).Distinct().ToArray();
        try
        {
            if (!force) await Task.WhenAll(closed.Select(subLayer => Remove(subLayer, force, updateIndex: false)));
            else
                foreach (var subLayer in closed) Remove(subLayer, force, updateIndex: false).Forget(subLayer.Gone);
        }
        finally
        {
            ResetSiblingIndex();
        }
    }

    /// <summary>Closes a screen. One that is closing already isn't waited for.</summary>
    public async Task Remove(AbstractSubLayer<TLayerKey, TSubKey>? subLayer, bool force, bool updateIndex = true)
    {
        if (subLayer == null || !layers.Values.Any(layer => layer.List.Remove(subLayer)) || subLayer.Live() == null) return;

        try
        {
            await subLayer.OnCloseInternal(force);
        }
        finally
        {
            if (updateIndex) ResetSiblingIndex();
        }
    }

    /// <summary>Closes a layer's screens in turn, from the top. One that fails to close doesn't keep the others open.</summary>
    public async Task RemoveAll(TLayerKey layer, bool force)
    {
        var list = GetLayer(layer).List;
        while (list.FirstOrDefault() is { } top)
        {
            var close = Remove(top, force, updateIndex: false);
            close.Forget(top.Gone);
            await close.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    public void ResetSiblingIndex()
    {
        foreach (var layer in layerOrder.Values) layer.List.ResetSiblingIndex();
        ClearCurtains();

        var hideText = false;
        for (var i = layerOrder.Count - 1; i >= 0; i--) hideText = layerOrder.Values[i].List.NoticeSiblingIndex(hideText);
    }

    /// <summary>
    /// Of all that darken, the last opened stays dark. Every other one that is closing turns clear for good. So nothing flashes between two
    /// popups.
    /// </summary>
    internal void ClearCurtains()
    {
        var all = layerOrder.Values.SelectMany(static layer => layer.List.All).ToArray();
        var last = all.Where(static each => each.Darkens).MaxBy(static each => each.GetId());
        foreach (var other in all)
            if (other.IsClosing && other != last) other.ClearCurtain();
    }

    /// <summary>Gives the back key to the topmost screen that takes it; false when none does.</summary>
    public bool OnBack() => IgnoreBackKey || layerOrder.Values.Reverse().Any(layer => layer.OnBack());

    public void SafeAreaReduction(TLayerKey layerKey, Box target)
    {
        if (safeAreaLayers.Contains(layerKey)) safeAreaHandler.Reduction(target);
    }

    public void SafeAreaExpansion(TLayerKey layerKey, Node? target, ExpansionDirection direction)
    {
        if (target is Box box && safeAreaLayers.Contains(layerKey)) safeAreaHandler.Expansion(box, direction);
    }

    /// <summary>Lets every open screen show its data anew, one after another.</summary>
    public void Refresh() => RefreshAsync().Forget();

    public void InitializeNativeText(Node parent, NativeTextInlineIconSettings? settings)
    {
        if (!NativeTextService.Initialized) RunNativeTextAsync(parent, settings).Forget(parent.Gone);
    }

    public void ClearNativeText() => NativeTextService.Clear();

    async Task RefreshAsync()
    {
        foreach (var subLayer in layers.Values.SelectMany(layer => layer.List.SubLayers).ToArray())
            if (subLayer.Live() != null) await subLayer.RefreshInternal();
    }

    async Task RunNativeTextAsync(Node parent, NativeTextInlineIconSettings? settings)
    {
        await Wait.Frames(3, parent.Gone);
        try
        {
            NativeTextService.Init(layers.Values.First().GetCanvasSize(), settings);
            while (true)
            {
                await Wait.Frames(2, parent.Gone);
                NativeTextService.Update();
            }
        }
        finally
        {
            NativeTextService.Dispose();
        }
    }
}
