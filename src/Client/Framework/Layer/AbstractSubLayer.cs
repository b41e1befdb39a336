namespace Corvel.Layer;

/// <summary>A screen, popup or overlay on one of the layers. The stack opens, orders and closes it.</summary>
public abstract class AbstractSubLayer<TLayerKey, TSubKey> : Component, ISubLayer
    where TLayerKey : struct, Enum where TSubKey : struct, Enum
{
    const double CurtainFadeTime = 0.25;

    static readonly Color DefaultCurtainColor = Color.Black.Fade(0.5f);

    readonly Signal<Unit> closing = new();

    /// <summary>Leaves the texts of the screens below visible. They are painted in their own boxes and never show through.</summary>
    [FromTemplate] bool notHideNativeText = true;

    LayerHandler<TLayerKey, TSubKey> stack = null!;
    TLayerKey layerKey;
    Box? curtain;
    Action? closeAction;

    public enum BackReason { BackKey, Curtain }

    public TSubKey Key { get; private set; }
    protected SafeAreaSize SafeAreaSize { get; private set; }

    /// <summary>The back key passes by, to the next one below.</summary>
    public virtual bool IgnoreBack => false;
    public virtual bool IgnoreCurtainBack => false;

    /// <summary>
    /// Whether a tap on the curtain counts even while a guide has locked the way back, since nothing else closes it.
    /// Enter and Space then press the curtain.
    /// </summary>
    protected virtual bool TakesBackWhileLocked => false;

    /// <summary>Covers everything below with a curtain. A tap on it counts as back.</summary>
    public virtual bool UseCurtain => false;
    public virtual Color CurtainColor => DefaultCurtainColor;

    /// <summary>It darkens everything below now.</summary>
    protected internal virtual bool Darkens => curtain.Live() is { Active: true } own && own.Get<Image>()!.Color.A > 0;

    /// <summary>On its way out, and no longer listed.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>It begins to close, for whatever reason.</summary>
    public Observable<Unit> Closing => closing;

    public bool HideNativeText => !notHideNativeText;
    public bool HasCurtain => curtain.Live() != null;
    public Group? CanvasGroup => (field ??= Node.Get<Group>()).Live();

    /// <summary>While off, taps fall through to what lies below.</summary>
    public bool Interactable
    {
        get => CanvasGroup is { TakesHits: true };
        set => CanvasGroup?.TakesHits = value;
    }

    public float Alpha
    {
        get => CanvasGroup?.Alpha ?? 0;
        set => CanvasGroup?.Alpha = value;
    }

    public int GetId() => Node.Id;

    public void MoveFront() => stack.MoveFront(layerKey, this);

    public void Close(bool force = false) => CloseWait(force).Forget(Gone);

    /// <summary>Ends when the screen has gone, or at once if it is closing already.</summary>
    public Task CloseWait(bool force = false) => stack.Remove(this, force);

    /// <summary>Runs once when the screen has closed, but not when the game ends.</summary>
    public void OnCloseAction(Action? close) => closeAction = close;

    /// <summary>Nothing changes in a template that is shown alone, outside of any layer.</summary>
    public void SafeAreaExpansion(Node? target, ExpansionDirection direction) => stack?.SafeAreaExpansion(layerKey, target, direction);

    protected override void OnEnable() => curtain.Live()?.Active = true;

    protected override void OnDisable()
    {
        if (Node.Live() != null) curtain.Live()?.Active = false;
    }

    protected virtual async Task OnOpen() => await Wait.Frames(1, Gone);

    protected virtual async Task Refresh() => await Wait.Frames(1, Gone);

    protected virtual async Task OnClose(bool force)
    {
        NativeTextService.DestroyGroup(GetId());
        await Wait.Frames(1, Gone);
    }

    protected virtual void OnBack(BackReason reason) => Close();

    /// <param name="index">Counted from the top of the layer.</param>
    protected virtual void OnChangeSiblingIndex(int index, bool hideText) => NativeTextService.SetActiveGroup(GetId(), !hideText);

    internal void SetConstParameter(LayerHandler<TLayerKey, TSubKey> stack, TLayerKey layerKey, TSubKey key)
    {
        this.stack = stack;
        this.layerKey = layerKey;
        Key = key;
        SafeAreaSize = stack.SafeAreaSize;
    }

    internal async Task OnOpenInternal()
    {
        Interactable = false;
        try
        {
            await OnOpen();
            await Refresh();
        }
        catch (Exception) when (!IsClosing)
        {
            // It takes neither taps nor the back key, so it would lie there for ever.
            Close(force: true);
            throw;
        }
        if (!IsClosing) Interactable = true;
    }

    internal async Task OnCloseInternal(bool force)
    {
        IsClosing = true;
        Interactable = false;
        stack.ClearCurtains();
        try
        {
            closing.Raise(Unit.Default);
            await OnClose(force);
        }
        finally
        {
            // Whatever failed: nobody could close it a second time, and its curtain would stay for ever.
            try
            {
                if (!Gone.IsCancellationRequested) closeAction?.Invoke();
            }
            finally
            {
                Node.Destroy();
                FadeCurtain();
            }
        }
    }

    internal Task RefreshInternal() => Refresh();

    internal void OnBackInternal(BackReason reason)
    {
        if (!stack.IgnoreBackKey || TakesBackWhileLocked) OnBack(reason);
    }

    internal void OnChangeSiblingIndexInternal(int index, bool hideText) => OnChangeSiblingIndex(index, hideText);

    /// <summary>Takes the next places among the layer's children, the curtain right below the screen.</summary>
    internal void SetSiblingIndex(ref int index)
    {
        if (UseCurtain && !IsClosing && curtain == null) CreateCurtain();
        curtain.Live()?.Index = index++;
        if (this.Live() != null) Node.Index = index++;
    }

    /// <summary>It still takes taps until the screen has gone.</summary>
    internal void ClearCurtain() => curtain.Live()?.Get<Image>()!.Color = Color.None;

    /// <summary>Hardly at first, since the next popup may open a moment later.</summary>
    void FadeCurtain()
    {
        if (curtain.Live() is not { } left) return;

        var group = left.Add<Group>();
        group.TakesHits = false;
        group.TweenAlpha(0, CurtainFadeTime).Ease(Ease.InCubic).OnDone(left.Destroy);
    }

    void CreateCurtain()
    {
        curtain = new Box("curtain", Node.Parent) { Active = Node.Active };
        curtain.Stretch();
        SafeAreaExpansion(curtain, ExpansionDirection.All);
        curtain.Add<Image>().Color = CurtainColor;
        var button = curtain.Add<Button>();
        button.TakesEnter = TakesBackWhileLocked;
        button.Clicked.Subscribe(_ =>
        {
            if (!IgnoreCurtainBack) OnBackInternal(BackReason.Curtain);
        }).AddTo(curtain);
    }
}
