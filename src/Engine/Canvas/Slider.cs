namespace Engine;

/// <summary>A knob on a track. Its box is the track; the filled part and the knob follow the value.</summary>
public class Slider : Widget
{
    float value;
    bool held;

    public Signal<float> Changed { get; } = new();

    /// <summary>The finger has left the knob.</summary>
    public Signal<Unit> Released { get; } = new();

    [FromTemplate] public float Min { get; set; }
    [FromTemplate] public float Max { get; set; } = 1;
    [FromTemplate] public bool Whole { get; set; }

    /// <summary>Reaches from the left to the value. Its anchors are written.</summary>
    [FromTemplate] public Box? Filled { get; set; }
    [FromTemplate] public Box? Knob { get; set; }

    [FromTemplate]
    public float Value
    {
        get => value;
        set => Set(value, quiet: false);
    }

    public void Set(float wanted, bool quiet)
    {
        if (Destroyed) return;

        wanted = Math.Clamp(Whole ? MathF.Round(wanted) : wanted, Math.Min(Min, Max), Math.Max(Min, Max));
        if (value == wanted) return;

        value = wanted;
        Show();
        if (!quiet) Changed.Raise(value);
    }

    public override bool Drags(Vector2 way) => Interactable && Math.Abs(way.X) >= Math.Abs(way.Y);

    public override void OnPress(Touch touch) => Follow(touch);

    public override void OnDrag(Touch touch) => Follow(touch);

    public override void OnRelease(Touch touch) => LetGo();

    public override void OnDragEnd(Touch touch) => LetGo();

    internal override void BeforeWaking() => Show();

    /// <summary>The end of a drag that began here is a release, too.</summary>
    void LetGo()
    {
        if (!held) return;

        held = false;
        Released.Raise(Unit.Default);
    }

    void Follow(Touch touch)
    {
        var rect = Box.Rect;
        if (!Interactable || rect.Width <= 0) return;

        held = true;
        var at = Node.ToLocal(new(touch.Point, 0)).X;
        Set(Min + (Max - Min) * Math.Clamp((at - rect.Left) / rect.Width, 0, 1), quiet: false);
    }

    void Show()
    {
        var share = Max == Min ? 0 : Math.Clamp((value - Min) / (Max - Min), 0, 1);
        if (Filled != null) Filled.AnchorMax = Filled.AnchorMax with { X = share };
        if (Knob == null) return;

        Knob.AnchorMin = Knob.AnchorMin with { X = share };
        Knob.AnchorMax = Knob.AnchorMax with { X = share };
    }
}
