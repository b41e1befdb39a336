namespace Varnel.Ostrel.Room;

/// <summary>
/// Drives the camera that looks at a room. In view mode the room's whole width shows, in play mode a strip around the avatars;
/// the view never leaves the room's picture. Margins, in room units, let the picture be scrolled out from under header and footer.
/// </summary>
public sealed class PotCameraHandler : IDisposable
{
    public const float DefaultMaxZoomScale = 6;

    const float PlayModeWidthHalf = 2.88f, VisitModeWidthHalf = 3.68f;
    const float PlayModeY = 3.6f;

    /// <summary>How much more than in play mode shows around a place that the camera visits.</summary>
    const float CloseMargin = 0.5f;

    /// <summary>How much larger than in play mode the view must be to count as view mode.</summary>
    const float ViewModeDistance = 0.7f;

    /// <summary>Smaller steps of a drag are dropped.</summary>
    const float MovementThreshold = 0.02f;

    public static readonly Rect ContentRect = new(-7.305f, -15.82f, 14.61f, 31.64f);

    readonly Property<bool> isViewMode = new(false);
    readonly Signal<float> scale = new();
    readonly IDisposable sizeWatch;
    IDisposable? following;
    Node? firstTarget, secondTarget;

    /// <param name="subCamera">Takes the same range of depth.</param>
    public PotCameraHandler(Camera camera, bool visit, Camera? subCamera = null, float maxZoomScale = DefaultMaxZoomScale)
        : this(camera, Screen.Width, Screen.Height, visit, subCamera, maxZoomScale) { }

    public PotCameraHandler(
        Camera camera, int screenWidth, int screenHeight, bool visit = false, Camera? subCamera = null,
        float maxZoomScale = DefaultMaxZoomScale)
    {
        TargetCamera = camera;
        MaxZoomScale = maxZoomScale;
        AspectRatio = (float)screenWidth / screenHeight;
        PlayModeOrthographicSize = (visit ? VisitModeWidthHalf : PlayModeWidthHalf) / AspectRatio;
        ViewModeOrthographicSize = Math.Min(ContentRect.Top, ContentRect.Right / AspectRatio);

        camera.Node.WorldPosition = Position with { Z = -5 };
        camera.Near = -2;
        camera.Far = 11;
        subCamera?.Near = camera.Near;
        subCamera?.Far = camera.Far;
        camera.Size = MinSize;
        sizeWatch = Observable.EveryValueChanged(camera, static watched => watched.Size).Subscribe(_ => UpdateCameraSize()).AddTo(camera);
    }

    public Camera TargetCamera { get; }
    public float ViewModeOrthographicSize { get; }
    public float PlayModeOrthographicSize { get; }
    public float MaxZoomScale { get; }
    public float AspectRatio { get; }
    public float MinSize => ViewModeOrthographicSize / MaxZoomScale;
    public float MaxSize => ViewModeOrthographicSize;

    /// <summary>Half the visible height.</summary>
    public float CurrentOrthographicSize { get => TargetCamera.Size; set => TargetCamera.Size = value; }

    /// <summary>Grows as the camera comes closer.</summary>
    public float ZoomScale => ContentRect.Top / CurrentOrthographicSize / MaxZoomScale;

    public ReadOnlyReactiveProperty<bool> IsViewMode => isViewMode;
    public Observable<float> ScaleObservable => scale;

    /// <summary>Which targets are followed: 0 the first, 1 the second, 2 both, -1 none.</summary>
    public int FollowingStatus => (firstTarget.Live(), secondTarget.Live()) switch
    {
        (null, null) => -1,
        (_, null) => 0,
        (null, _) => 1,
        _ => 2,
    };

    Vector3 Position { get => TargetCamera.Node.WorldPosition; set => TargetCamera.Node.WorldPosition = value; }

    /// <summary>Gestures yield to a move of the game's own.</summary>
    bool IsZooming => Tween.Runs(TargetCamera);

    public bool IsMoving() => IsZooming || Tween.Runs(TargetCamera.Node);

    public void Stop()
    {
        Tween.Kill(TargetCamera);
        Tween.Kill(TargetCamera.Node);
    }

    public void UpdateCameraSize()
    {
        isViewMode.Value = CurrentOrthographicSize > PlayModeOrthographicSize + ViewModeDistance;
        scale.Raise(ZoomScale);
    }

    public void SetViewMode(float y) => Place(new(0, y, 0), ViewModeOrthographicSize);

    public void SetPlayMode() => Place(new(0, PlayModeY, 0), PlayModeOrthographicSize);

    public void TransitionToViewMode(float y, float duration) =>
        MoveCamera(new(0, y, 0), ViewModeOrthographicSize, duration, Ease.OutCubic);

    public void TransitionToPlayMode(float duration) => MoveCamera(new(0, PlayModeY, 0), PlayModeOrthographicSize, duration, Ease.OutCubic);

    public void SetScale(float zoomScale) =>
        SetSize(Clamp(ContentRect.Top / zoomScale / MaxZoomScale, PlayModeOrthographicSize, ViewModeOrthographicSize));

    /// <summary>The height follows the size: that of play mode when close, the room's middle when far.</summary>
    public void SetSize(float size)
    {
        CurrentOrthographicSize = Clamp(size, MinSize, MaxSize);
        var far = (CurrentOrthographicSize - PlayModeOrthographicSize) / (ViewModeOrthographicSize - PlayModeOrthographicSize);
        Position = Position with { Y = float.Lerp(PlayModeY, 0, Clamp(far, 0, 1)) };
    }

    /// <summary>Comes close to a place; the farther it is, the slower.</summary>
    public void FocusCameraTo(Vector3 position)
    {
        var duration = Clamp(Vector3.DistanceSquared(Position, position with { Z = Position.Z }) * 0.1f, 0.1f, 3);
        FocusCameraTo(position, PlayModeOrthographicSize + CloseMargin, duration);
    }

    public void FocusCameraTo(Vector3 position, float orthographicSize, float duration, Action? onComplete = null) =>
        MoveCamera(position, orthographicSize, duration, Ease.OutCubic, onComplete);

    /// <param name="onComplete">Isn't called when another move takes over.</param>
    public void MoveCamera(Vector3 position, float size, float duration, Ease ease, Action? onComplete = null)
    {
        Stop();
        var target = WithinViewport(position, size);
        if (duration > 0 && (target != Position || size != CurrentOrthographicSize))
        {
            Glide(target, size, duration, ease, onComplete);
            return;
        }
        Place(target, size);
        onComplete?.Invoke();
    }

    public void SetCameraPositionWithMargin(Vector3 position, Vector2 topRightMargin, Vector2 bottomLeftMargin)
    {
        if (!IsZooming) Position = WithinViewport(position, CurrentOrthographicSize, topRightMargin, bottomLeftMargin);
    }

    /// <summary>Also zooms out to view mode.</summary>
    public void MoveCameraWithMargin(
        Vector3 position, Vector2 topRightMargin, Vector2 bottomLeftMargin, Ease ease, Action? onCompleted = null)
    {
        var target = WithinViewport(position, ViewModeOrthographicSize, topRightMargin, bottomLeftMargin);
        var distance = Vector3.Distance(Position, target) + ViewModeOrthographicSize - CurrentOrthographicSize;
        Stop();
        Glide(target, ViewModeOrthographicSize, Clamp(distance * 0.1f, 0.1f, 0.7f), ease, onCompleted);
    }

    public void OnScroll(Vector2 deltaPosition) => OnScrollWithMargin(deltaPosition, default, default);

    public void OnScrollWithMargin(Vector2 deltaPosition, Vector2 topRightMargin, Vector2 bottomLeftMargin)
    {
        if (IsZooming || deltaPosition == Vector2.Zero) return;
        if (CurrentOrthographicSize >= ViewModeOrthographicSize) deltaPosition.X = 0;

        var from = Position;
        var to = WithinViewport(from - new Vector3(deltaPosition, 0), CurrentOrthographicSize, topRightMargin, bottomLeftMargin);
        Position = new(Step(from.X, to.X), Step(from.Y, to.Y), from.Z);

        static float Step(float from, float to) => Math.Abs(to - from) < MovementThreshold ? from : to;
    }

    /// <param name="deltaScale">Above 1 it comes closer.</param>
    public void OnZoom(float deltaScale)
    {
        var size = Clamp(CurrentOrthographicSize / deltaScale, MinSize, MaxSize);
        if (!IsZooming && size != CurrentOrthographicSize) Place(Position, size);
    }

    /// <summary>The size that frames the targets, plus an offset.</summary>
    public float CalcOrthographicSize(float offset, params ReadOnlySpan<Node> targets)
    {
        var center = Center(targets);
        var spread = Vector2.Zero;
        foreach (var target in targets)
        {
            var distance = center - target.WorldPosition;
            if (spread.Length() < distance.Length()) spread = new(Math.Abs(distance.X), Math.Abs(distance.Y));
        }
        return (AspectRatio < spread.Y / spread.X ? spread.Y : spread.X / TargetCamera.Aspect) / 2 + offset;
    }

    /// <summary>Frames the targets once.</summary>
    public void ForceFollowing(Vector2 offset, float sizeOffset, params ReadOnlySpan<Node> targets)
    {
        FollowingDispose();
        Position = WithinViewport(targets.IsEmpty ? Vector3.Zero : Center(targets) + new Vector3(offset, 0), CurrentOrthographicSize);
        CurrentOrthographicSize = Math.Min(CalcOrthographicSize(sizeOffset, targets), ViewModeOrthographicSize - 1);
    }

    /// <summary>Keeps two targets in view, never closer than now.</summary>
    public void Following(Node target1, Node target2, Vector2 offset)
    {
        FollowingDispose();
        firstTarget = target1;
        secondTarget = target2;
        var startSize = CurrentOrthographicSize;
        following = Observable.EveryUpdate().Subscribe(_ => Follow(offset, startSize)).AddTo(TargetCamera);
    }

    public void FollowingDispose()
    {
        following?.Dispose();
        following = null;
        firstTarget = secondTarget = null;
    }

    /// <summary>The nearest place from which a camera of that size sees only the room. It keeps the camera's depth.</summary>
    public Vector3 WithinViewport(Vector3 position, float size, Vector2 topRightMargin = default, Vector2 bottomLeftMargin = default)
    {
        var half = new Vector2(AspectRatio * size, size);
        var min = ContentRect.Min + half + bottomLeftMargin;
        var max = ContentRect.Max - half + topRightMargin;
        return new(Clamp(position.X, min.X, max.X), Clamp(position.Y, min.Y, max.Y), Position.Z);
    }

    public void Dispose()
    {
        sizeWatch.Dispose();
        FollowingDispose();
    }

    void Follow(Vector2 offset, float startSize)
    {
        if ((firstTarget.Live() ?? secondTarget.Live()) is not { } first) return;

        var second = secondTarget.Live() ?? first;
        if (first != second)
        {
            var framing = Clamp(CalcOrthographicSize(1.5f, first, second), PlayModeOrthographicSize, ViewModeOrthographicSize);
            CurrentOrthographicSize = Math.Max(framing, startSize);
        }
        Place(Vector3.Lerp(Position, Center([first, second]) + new Vector3(offset, 0), 0.2f), CurrentOrthographicSize);
    }

    void Place(Vector3 position, float size)
    {
        CurrentOrthographicSize = size;
        Position = WithinViewport(position, size);
    }

    void Glide(Vector3 target, float size, float duration, Ease ease, Action? onComplete)
    {
        Tween.Value(TargetCamera.Node, Position, target, duration, place => Position = place).Ease(ease);
        TargetCamera.TweenSize(size, duration).Ease(ease).OnDone(() => onComplete?.Invoke());
    }

    static Vector3 Center(ReadOnlySpan<Node> targets)
    {
        var sum = Vector3.Zero;
        foreach (var target in targets) sum += target.WorldPosition with { Z = 0 };
        return sum / Math.Max(1, targets.Length);
    }

    /// <summary>
    /// Unlike <see cref="Math.Clamp(float, float, float)"/> it accepts bounds that cross, as those of a view wider than the room do.
    /// </summary>
    static float Clamp(float value, float min, float max) => Math.Max(min, Math.Min(value, max));
}
