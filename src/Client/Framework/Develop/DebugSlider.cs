/*
 * Couples a slider with a text field: moving the slider rewrites the text and calls onChanged,
 * while typed text is applied to the slider.
 */
namespace Corvel.Develop;

/// <summary>A slider beside its number, which can be typed, too.</summary>
public sealed class DebugSlider : Component, IContent<float>
{
    [FromTemplate] Slider slider = null!;
    [FromTemplate] TextInput inputField = null!;

    Action<float>? onChanged;

    public float GetValue() => slider.Value;

    public void Setup(float value, float min, float max, Action<float>? onChanged)
    {
        slider.Min = min;
        slider.Max = max;
        // Set after the limits that it has to lie in, and quietly, so that onChanged stays silent.
        slider.Set(value, quiet: true);
        Show(value);
        this.onChanged = onChanged;
    }

    protected override void OnCreate()
    {
        slider.Changed.Subscribe(value =>
        {
            Show(value);
            onChanged?.Invoke(value);
        });
        inputField.Ended.Subscribe(text => slider.Value = float.TryParse(text, out var typed) ? typed : 0);
    }

    /// <summary>
    /// Rounds for display only: 2.34 shows as 2.3, while GetValue gives the slider's own value.
    /// </summary>
    void Show(float value) => inputField.Text = value.ToString("F1");
}
