namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Dressup;

/// <summary>
/// Shows the stage's avatars as a picture among the screens, and reports taps on them. After <see cref="Setup"/>, hand
/// <see cref="RenderTexture"/>, <see cref="CameraZoom"/> and <see cref="UpdateRect"/> to the stage's render-texture mode.
/// </summary>
[Screen(SubLayerType.LootboxCharacter, LayerType.Back)]
public sealed class LootboxCharacterLayer : AbstractSubLayer
{
    const float LargestPinch = 0.03f, FadeTime = 0.2f;

    /// <summary>Beyond this zoom the fade panel covers what lies behind the avatars.</summary>
    const float CloseUpZoom = 0.65f;

    [FromTemplate] Picture avorinImage = null!;
    [FromTemplate] DressupTouchGesture gester = null!;

    /// <summary>They lie on the avatars and catch the touches there.</summary>
    [FromTemplate] Box[] hitAreas = [];

    [FromTemplate] Box gestureRect = null!;
    [FromTemplate] float minGestureHeight = 300, maxGestureHeight = 500;
    [FromTemplate] Image? floorImage = null;
    [FromTemplate] Box fadePanel = null!;
    [FromTemplate] Q7RawImage? frontImage = null;
    [FromTemplate] Box floorRoot = null!;

    readonly Property<float> currentZoom = new(0.5f);
    Func<float, Rect[]> getScreenPosition = _ => [];
    Rect[] screenRects = [];
    Color floorColor = Color.White;
    bool usePinch;

    /// <summary>An avatar was tapped; or a flick asks for the second one, to the left, or for the first.</summary>
    public Signal<(int Index, bool Flick)> OnSelectIndex { get; } = new();

    public ReadOnlyReactiveProperty<float> CameraZoom => currentZoom;
    public RenderTarget? RenderTexture { get; private set; }
    public override bool IgnoreBack => true;

    bool IsCloseUp => currentZoom.Value > CloseUpZoom;
    IReadOnlyList<Drawable> FadeGraphics => field ??= fadePanel.Below<Drawable>(sleeping: true);

    /// <param name="getScreenPosition">The avatars' rectangles in the picture at a zoom.</param>
    public void Setup(Func<float, Rect[]> getScreenPosition, string frontImageUrl = "", bool usePinch = false)
    {
        this.getScreenPosition = getScreenPosition;
        this.usePinch = usePinch;
        frontImage?.Node.Active = frontImageUrl != "";
        if (frontImageUrl != "") frontImage?.SetTextureAsync(frontImageUrl, setNativeSize: true);
        RenderTexture?.Return();
        avorinImage.Source = RenderTexture = RenderTarget.Rent((int)Box.Rect.Width, Screen.Height);
        ApplyZoom();
    }

    public void UpdateRect()
    {
        screenRects = getScreenPosition(currentZoom.Value);
        foreach (var (area, rect) in hitAreas.Zip(screenRects))
        {
            area.Shift = rect.Min;
            area.Grow = rect.Size;
        }
    }

    public void SetFloorColor(Color color, float duration)
    {
        floorColor = color;
        if (floorImage is not null) Paint(floorImage, color, duration);
        foreach (var graphic in FadeGraphics) Paint(graphic, IsCloseUp ? color : color.Fade(0), IsCloseUp ? duration : 0);
    }

    /// <summary>Paints floor and fade panel, whatever the zoom.</summary>
    public void SetBackgroundColor(Color color)
    {
        floorColor = color;
        if (floorImage is not null) Paint(floorImage, color, duration: 0);
        foreach (var graphic in FadeGraphics) Paint(graphic, color, duration: 0);
    }

    /// <summary>Raises the whole picture.</summary>
    public void SetLayerOffset(float offsetY) => Box.OffsetMin += new Vector2(0, offsetY);

    public void MoveFadeImage(float offsetY)
    {
        Tween.Kill(fadePanel);
        fadePanel.TweenShiftY(fadePanel.Shift.Y + offsetY, FadeTime);
    }

    public void MoveGesturePanel(float offsetY) => gestureRect.Shift += new Vector2(0, offsetY);

    public void SetFrontImageVisible(bool active) => frontImage?.Enabled = active;

    /// <summary>The floor lies at the bottom or across the middle; other anchors change nothing.</summary>
    public void UpdatePelorinImageAnchor(Align anchor)
    {
        if (anchor == Align.Bottom) floorRoot.BottomStretch(floorRoot.Rect.Height);
        else if (anchor == Align.Center) floorRoot.MiddleStretch(floorRoot.Rect.Height);
    }

    protected override Task OnOpen()
    {
        gester.OnTapped.Subscribe(Tapped).AddTo(this);
        gester.OnFlicked.Where(flick => flick.Flick.X != 0)
            .Subscribe(flick => OnSelectIndex.Raise((flick.Flick.X < 0 ? 1 : 0, Flick: true))).AddTo(this);
        gester.OnPinch.Subscribe(PinchChange).AddTo(this);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        avorinImage.Enabled = false;
        RenderTexture?.Return();
        RenderTexture = null;
        return base.OnClose(force);
    }

    static void Paint(Drawable graphic, Color color, float duration)
    {
        Tween.Kill(graphic);
        if (duration > 0) graphic.TweenColor(color, duration);
        else graphic.Color = color;
    }

    void Tapped(Vector2 screenPosition)
    {
        var local = avorinImage.Node.ToLocal(new(screenPosition, 0));
        var point = new Vector2(local.X, local.Y) - avorinImage.Box.Rect.Min;
        var index = Array.FindIndex(screenRects, rect => rect.Contains(point));
        if (index >= 0) OnSelectIndex.Raise((index, Flick: false));
    }

    void PinchChange(float pow)
    {
        if (!usePinch) return;

        currentZoom.Value = Math.Clamp(currentZoom.Value + Math.Clamp(pow, -LargestPinch, LargestPinch), 0, 1);
        ApplyZoom();
    }

    void ApplyZoom()
    {
        gestureRect.Grow = gestureRect.Grow with { Y = float.Lerp(minGestureHeight, maxGestureHeight, currentZoom.Value) };
        foreach (var graphic in FadeGraphics) Paint(graphic, graphic.Color.Fade(IsCloseUp ? floorColor.A : 0), FadeTime);
        UpdateRect();
    }
}
