namespace Varnel.Ostrel;

using Corvel.Layer;
using Corvel.UI;
using Varnel.Ostrel.Billing;

/// <summary>The game's stack of screens.</summary>
public sealed class LayerHandler : ILoadingLayerHandler
{
    const int CacheLimit = 10;

    /// <summary>How far screens at the edges are carried out of view.</summary>
    const float SlideDistance = 1000;

    readonly LayerHandler<LayerType, SubLayerType> handler;
    readonly SubLayerSourceRepository repository = new();
    readonly Node parent;

    ConnectingLayer? connectingLayer;
    bool isMiniLoading, hasDebugLayer;

    public LayerHandler(Param param)
    {
        handler = new(param.DefaultResolution);
        parent = param.Parent;
        foreach (var layer in EnumExtension.ToEnumerable<LayerType>(layer => layer is not (LayerType.Scene or LayerType.Debug)))
            handler.AddLayer(layer, layer.ToOrder(), param.Parent, param.SafeAreaLayers.Contains(layer));

        if (param.TapEffect != null) GetLayerCanvasTransform(param.TapEffectLayer)?.Add<TapEffectEmitter>().SetTemplate(param.TapEffect);

        repository.AddRepository(param.FixedSubLayers, param.FixedSubLayers.Length);
        repository.AddRepository(EnumExtension.ToEnumerable<SubLayerType>(type => !param.FixedSubLayers.Contains(type)), CacheLimit);
        handler.InitializeNativeText(param.Parent, param.InlineIconSettings);
        if (param.Debug) AddDebugLayer();
    }

    public Vector2 CanvasSize => handler.DefaultResolution;
    public SafeAreaSize SafeAreaSize => handler.SafeAreaSize;

    /// <summary>Opens a screen where its <see cref="ScreenAttribute"/> says, or on another layer.</summary>
    public Task<T> OpenAsync<T>(LayerType? layer = null) where T : AbstractSubLayer
    {
        var screen = Declared<T>();
        return AddLayerAsync<T>(layer ?? screen.Layer, screen.Key, screen.Overlap);
    }

    /// <summary>Reads a screen's template ahead of its opening.</summary>
    public Task PreloadAsync<T>() where T : AbstractSubLayer => repository.GetAsync<T>(Declared<T>().Key);

    /// <summary>The topmost open screen of this class, or null.</summary>
    public T? Find<T>(LayerType? layer = null) where T : AbstractSubLayer => GetFirst<T>(layer ?? Declared<T>().Layer, Declared<T>().Key);

    /// <inheritdoc cref="PopupLayer.NotifyAsync"/>
    public async Task NotifyAsync(string title, string body, string confirm = "") =>
        await (await OpenAsync<PopupLayer>()).NotifyAsync(title, body, confirm);

    /// <summary>Opens a screen, or brings the open one to the front.</summary>
    public Task<T> AddLayerAsync<T>(LayerType layer, SubLayerType subLayer) where T : AbstractSubLayer =>
        AddLayerAsync<T>(layer, subLayer, overlap: false);

    /// <summary>Opens another one, whatever is open.</summary>
    public Task<T> AddLayerOverlappingAsync<T>(LayerType layer, SubLayerType subLayer) where T : AbstractSubLayer =>
        AddLayerAsync<T>(layer, subLayer, overlap: true);

    public Task<T> AddSceneLayerAsync<T>(SubLayerType subLayer) where T : AbstractSubLayer =>
        AddLayerAsync<T>(LayerType.Scene, subLayer, overlap: false);

    public T? GetFirst<T>(LayerType layer, SubLayerType subLayer) where T : AbstractSubLayer => handler.GetFirst<T>(layer, subLayer);

    public Task<PopupLayer> AddPopupLayer(LayerType layer = LayerType.System) => OpenAsync<PopupLayer>(layer);

    public Task<ImagePopupLayer> AddImagePopupLayer(LayerType layer = LayerType.System) => OpenAsync<ImagePopupLayer>(layer);

    /// <summary>A message about a purchase: one text, or a title and a detail.</summary>
    public void AddPurchaseErrorPopup(string message1, string message2 = "", Action? closeAction = null)
    {
        ShowAsync().Forget();

        async Task ShowAsync()
        {
            var popup = await OpenAsync<VoziShopPopupLayer>();
            if (message2 == "") popup.SetupNormal(message1);
            else popup.SetupError(message1, message2);
            popup.OnCloseAction(closeAction);
        }
    }

    public bool ExistsCurtain() => Exists(LayerType.Curtain, SubLayerType.Blackout);

    public Task<FadeLayer> AddCurtainAsync() => OpenAsync<FadeLayer>();

    public Task RemoveLayerAsync(LayerType layer, params SubLayerType[] keys) => RemoveLayerAsync(false, layer, keys);

    public Task RemoveLayerAsync(bool force, LayerType layer, params SubLayerType[] keys) => handler.Remove(force, layer, keys);

    public void ForceRemoveLayer(LayerType layer, params SubLayerType[] keys) => RemoveLayerAsync(true, layer, keys).Forget();

    /// <summary>Closes what is open on these layers, and what opens there meanwhile. A scene that is left must await it.</summary>
    public Task ClearLayerAsync(params LayerType[] layers) => Task.WhenAll(layers.Select(layer => handler.RemoveAll(layer, force: true)));

    public bool Exists(LayerType layer, SubLayerType subLayer) => handler.Exists(layer, subLayer);
    public bool IsTopLayer(LayerType layer, SubLayerType subLayer) => handler.IsTop(layer, subLayer);
    public bool HasAnySublayer(LayerType layer) => handler.HasAnySublayer(layer);

    public Box? GetLayerCanvasTransform(LayerType layer) => handler.GetLayerCanvasTransform(layer);

    /// <summary>True when a screen has taken the back key, or nobody may have it.</summary>
    public bool OnBack() => handler.OnBack();

    public void SetIgnoreBack(bool ignore) => handler.IgnoreBackKey = ignore;

    /// <summary>Has every open screen show its texts anew, after a change of the locale.</summary>
    public void Refresh(string locale) => handler.Refresh();

    public void ClearNativeText() => handler.ClearNativeText();

    /// <summary>Shows or hides the features' screens, but for some.</summary>
    public void SetActiveLayer(bool active, params SubLayerType[] ignoreKeys)
    {
        foreach (var layer in (ReadOnlySpan<LayerType>)[LayerType.Back, LayerType.Middle, LayerType.Front])
            handler.SetActiveLayer(active, layer, ignoreKeys);
    }

    /// <summary>A layer of the scene's own, below all others. It goes with the scene.</summary>
    public void AddSceneLayer(Node sceneObj) => handler.AddLayer(LayerType.Scene, LayerType.Scene.ToOrder(), sceneObj, CanvasKind.Camera);

    /// <summary>The layer of the developer's tools, above all others. A player's game has none.</summary>
    public void AddDebugLayer()
    {
        if (hasDebugLayer) return;

        hasDebugLayer = true;
        handler.AddLayer(LayerType.Debug, LayerType.Debug.ToOrder(), parent, safeArea: false);
        repository.AddDebugRepository();
    }

    public Task RemoveSceneLayer() => handler.RemoveLayer(LayerType.Scene);

    public async Task OpenLoadingAsync()
    {
        if (connectingLayer.Live() is not { IsClosing: false } open)
            connectingLayer = open = await OpenAsync<ConnectingLayer>();
        if (isMiniLoading) open.SetMini();
        open.Add();
    }

    public void CloseLoading()
    {
        connectingLayer.Live()?.Remove();
        isMiniLoading = false;
    }

    public async Task<IDisposable> HoldLoadingAsync()
    {
        await OpenLoadingAsync();
        var held = connectingLayer;
        return Disposable.Create(() =>
        {
            // A later indicator belongs to others.
            if (held == connectingLayer) CloseLoading();
        });
    }

    /// <summary>Takes the connecting indicator out of sight until the result is disposed of, for a screen that tells more.</summary>
    public IDisposable HideLoading()
    {
        var open = connectingLayer.Live();
        open?.Alpha = 0;
        return Disposable.Create(() => open.Live()?.Alpha = 1);
    }

    public void ClearLoading()
    {
        connectingLayer.Live()?.Clear();
        isMiniLoading = false;
    }

    public bool AlreadyLoading() => connectingLayer.Live() is { Stack: > 0 };

    public void SetMini()
    {
        isMiniLoading = true;
        connectingLayer.Live()?.SetMini();
    }

    /// <summary>Carries what stands at the upper and lower edges out of view.</summary>
    public void ScaleOutLayer(double delay, double duration, Ease ease, params LayerType[] layers) =>
        Slide(0, SlideDistance, delay, duration, ease, layers);

    /// <summary>Brings it back.</summary>
    public void ScaleInLayer(double delay, double duration, Ease ease, params LayerType[] layers)
    {
        foreach (var layer in layers) Stretch(layer, SlideDistance);
        Slide(SlideDistance, 0, delay, duration, ease, layers);
    }

    static ScreenAttribute Declared<T>() => ScreenAttribute.Of(typeof(T)) is { Key: not SubLayerType.None } screen
        ? screen
        : throw new InvalidOperationException($"{typeof(T).Name} declares no key: give it [Screen(key, layer)]");

    async Task<T> AddLayerAsync<T>(LayerType layer, SubLayerType subLayer, bool overlap) where T : AbstractSubLayer
    {
        var template = overlap || !Exists(layer, subLayer) ? await repository.GetAsync<T>(subLayer) : null;
        return handler.Add(layer, subLayer, template, overlap);
    }

    void Slide(float from, float to, double delay, double duration, Ease ease, LayerType[] layers)
    {
        foreach (var layer in layers) Tween.Value(this, from, to, duration, by => Stretch(layer, by)).Ease(ease).Delay(delay);
    }

    void Stretch(LayerType layer, float by)
    {
        if (GetLayerCanvasTransform(layer) is not { } root) return;

        root.OffsetMin = root.OffsetMin with { Y = -by };
        root.OffsetMax = root.OffsetMax with { Y = by };
    }

    public sealed class Param
    {
        public required Node Parent { get; init; }
        public required Vector2 DefaultResolution { get; init; }

        /// <summary>Layers that keep clear of notches and rounded corners.</summary>
        public LayerType[] SafeAreaLayers { get; init; } = [];

        /// <summary>Screens whose templates are kept once loaded.</summary>
        public SubLayerType[] FixedSubLayers { get; init; } = [];

        /// <summary>Shown on its layer wherever a finger lifts.</summary>
        public Node? TapEffect { get; init; }
        public LayerType TapEffectLayer { get; init; } = LayerType.System;

        public NativeTextInlineIconSettings? InlineIconSettings { get; init; }
        public bool Debug { get; init; }
    }
}
