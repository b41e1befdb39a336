namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>The whole room as one picture, which a pinch zooms and a drag moves.</summary>
[Screen(SubLayerType.PotLayoutOverviewLayer, LayerType.Back)]
public sealed class PotLayoutOverviewLayer : AbstractSubLayer
{
    const float MaxZoomSize = 2.5f, MaxZoomStep = 0.03f, PointsPerUnit = 50;

    /// <summary>How far the picture can be moved at twice its size.</summary>
    static readonly Vector2 maxScrollPos = new(200, 625);

    [FromTemplate] Picture image = null!;
    [FromTemplate] DressupTouchGesture gesture = null!;
    [FromTemplate] Box maskRect = null!;

    Vector2 defaultPos, currentOffset;
    float currentZoom = 1;

    /// <summary>The editor takes the back key, so that its button follows.</summary>
    public override bool IgnoreBack => true;

    public void Setup(RenderTarget room)
    {
        image.Source = room;
        maskRect.Grow = maskRect.Grow with { X = maskRect.Rect.Height * room.Width / room.Height };
    }

    protected override void OnCreate()
    {
        defaultPos = maskRect.Shift;
        gesture.OnTransform.Subscribe(delta => UpdateMaskPos(currentOffset + delta * PointsPerUnit)).AddTo(this);
        gesture.OnPinch.Subscribe(PinchChange).AddTo(this);
    }

    void PinchChange(float pow)
    {
        currentZoom = Math.Clamp(currentZoom + Math.Clamp(pow, -MaxZoomStep, MaxZoomStep), 1, MaxZoomSize);
        maskRect.Scale = new(currentZoom);
        UpdateMaskPos(currentOffset);
    }

    void UpdateMaskPos(Vector2 offset)
    {
        var limit = maxScrollPos * (currentZoom - 1);
        currentOffset = Vector2.Clamp(offset, -limit, limit);
        maskRect.Shift = defaultPos + currentOffset;
    }
}
