namespace Varnel.Ostrel.Dressup;

/// <summary>A slider with a button at each end, for a value from -1 to 1. Each half is scaled by itself, so 0 stays at 0.</summary>
public sealed class DressupEditorSlider : Component
{
    [FromTemplate] Slider slider = null!;
    [FromTemplate] DressupFaceEditorKnob knob = null!;
    [FromTemplate] Q7Button downButton = null!, upButton = null!;

    /// <summary>The controls, or a placeholder in their stead.</summary>
    [FromTemplate] ToggledGraphic usable = null!;

    bool isMoving;

    /// <summary>Comes before the first change of a drag, and before that of each button.</summary>
    public Signal<Unit> Began { get; } = new();

    /// <summary>The player has changed the value.</summary>
    public Signal<float> Changed { get; } = new();

    /// <summary>A value between two steps stays as it is until the player moves the knob.</summary>
    public float Value { get; private set; }

    /// <summary>Shows a value without a report.</summary>
    public void Restore(float value)
    {
        Value = value;
        slider.Set(value * HalfOf(value), quiet: true);
        knob.Set(slider.Value);
    }

    public void SetUsable(bool isUsable) => usable.Set(isUsable);

    protected override void OnCreate()
    {
        downButton.Clicked.Subscribe(_ => Step(-1)).AddTo(this);
        upButton.Clicked.Subscribe(_ => Step(1)).AddTo(this);
        slider.Released.Subscribe(_ => isMoving = false).AddTo(this);
        slider.Changed.Subscribe(step =>
        {
            if (!isMoving) Began.Raise(Unit.Default);
            isMoving = true;
            Value = step == 0 ? 0 : step / HalfOf(step);
            knob.UpdateText(step);
            Changed.Raise(Value);
        }).AddTo(this);
    }

    void Step(int by)
    {
        slider.Value += by;
        isMoving = false;
    }

    float HalfOf(float value) => value > 0 ? slider.Max : -slider.Min;
}
