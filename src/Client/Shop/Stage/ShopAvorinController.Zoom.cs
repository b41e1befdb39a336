namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;

// The mode in which a screen shows the avatars as a picture of their own, which the player may zoom.
partial class ShopAvorinController
{
    const float CameraZ = -5, CameraFar = 11, SettleTime = 0.2f;

    /// <summary>An avatar's tap area at zoom 0 and scale 1, in points.</summary>
    static readonly Vector2 HitSize = new(180, 240);

    [FromTemplate] float minZoomY = 5, maxZoomY = 2, minZoomSize = 10, maxZoomSize = 2;

    Camera? targetCamera;
    Color clearBefore;
    Action? updateRect;
    IDisposable? zooming;
    float currentZoom;

    /// <summary>Runs from the last step of a zoom until the avatars land.</summary>
    Tween? settling;

    /// <param name="cameraZoom">From 0 to 1.</param>
    /// <param name="updateRect">Hears that a pair has been placed.</param>
    public void SetupRenderTextureMode(
        Camera target, RenderTarget? renderTexture, ReadOnlyReactiveProperty<float> cameraZoom, Action? updateRect)
    {
        DisposeRenderTextureMode();
        this.updateRect = updateRect;
        targetCamera = target;
        clearBefore = target.Clear;
        target.Node.WorldPosition = new(0, 0, CameraZ);
        target.Size = SizeAt(cameraZoom.CurrentValue);
        target.Clear = Color.None;
        target.Far = CameraFar;
        target.Target = renderTexture;
        zooming = cameraZoom.Subscribe(zoom => Zoom(target, zoom));
    }

    public void DisposeRenderTextureMode()
    {
        updateRect = null;
        currentZoom = 0;
        zooming?.Dispose();
        targetCamera?.Target = null;
        targetCamera?.Clear = clearBefore;
        targetCamera = null;
    }

    /// <summary>Each avatar's tap area in the picture.</summary>
    public Rect[] GetScreenPosition(float zoom) =>
    [
        .. from place in currentPosition
           let feet = Screen.PointOf(targetCamera, place.Place)
           let size = HitSize * (zoom + 1) * place.Scale
           select new Rect(feet.X - size.X / 2, feet.Y, size.X, size.Y),
    ];

    protected override void OnDestroy() => zooming?.Dispose();

    float SizeAt(float zoom) => float.Lerp(minZoomSize, maxZoomSize, Math.Clamp(zoom, 0, 1));

    void Zoom(Camera camera, float zoom)
    {
        currentZoom = zoom;
        camera.Node.WorldPosition = camera.Node.WorldPosition with { Y = float.Lerp(minZoomY, maxZoomY, Math.Clamp(zoom, 0, 1)) };
        if (camera.Size != SizeAt(zoom)) Float();
        camera.Size = SizeAt(zoom);
        foreach (var (avorin, place) in avorins.Zip(currentPosition)) avorin.SetPosition(place.GetPosition(zoom));
    }

    void Float()
    {
        if (settling is null) PlayAll(AnimationType.FloatingLoop);
        StopFloating();
        settling = new Sequence(this).Delay(SettleTime).OnDone(() =>
        {
            settling = null;
            PlayAll(AnimationType.Idle);
        });

        void PlayAll(AnimationType type) => avorins.ForEach(avorin => avorin.PlayAnimation(type, SettleTime, loop: true));
    }

    void StopFloating()
    {
        settling?.Kill();
        settling = null;
    }
}
