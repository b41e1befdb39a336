namespace Engine;

/// <summary>A knob on a track. Its box is the track; the filled part and the knob follow the value.</summary>
public class Slider : Widget
{
    float min, max = 1, wanted;
    bool whole, held;

    public Signal<float> Changed { get; } = new();

    /// <summary>The finger has left the knob.</summary>
    public Signal<Unit> Released { get; } = new();

    [FromTemplate] public float Min { get => min; set => Limit(ref min, value); }
    [FromTemplate] public float Max { get => max; set => Limit(ref max, value); }
    [FromTemplate] public bool Whole { get => whole; set => Limit(ref whole, value); }

    /// <summary>Reaches from the left to the value. Its anchors are written.</summary>
    [FromTemplate] public Box? Filled { get; set; }
    [FromTemplate] public Box? Knob { get; set; }

    /// <summary>Always within its limits, whichever of them is set first.</summary>
    [FromTemplate]
    public float Value
    {
        get => Math.Clamp(whole ? MathF.Round(wanted) : wanted, Math.Min(min, max), Math.Max(min, max));
        set => Set(value, quiet: false);
    }

    public void Set(float value, bool quiet)
    {
        if (Destroyed) return;

        var before = Value;
        wanted = value;
        if (Value == before) return;

        Show();
        if (!quiet) Changed.Raise(Value);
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

    void Limit<T>(ref T field, T value)
    {
        field = value;
        Show();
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
        var share = Max == Min ? 0 : Math.Clamp((Value - Min) / (Max - Min), 0, 1);
        if (Filled != null) Filled.AnchorMax = Filled.AnchorMax with { X = share };
        if (Knob == null) return;

        Knob.AnchorMin = Knob.AnchorMin with { X = share };
        Knob.AnchorMax = Knob.AnchorMax with { X = share };
    }
}
