/*
 * Shows one colour with a darker shadow and reports its number when tapped; SetColor gives it
 * both, and can be called again to reuse the swatch.
 */
namespace Varnel.Ostrel;

/// <summary>A swatch of a palette.</summary>
public sealed class ColorButton : Component
{
    const float Shade = 0.2f;

    [FromTemplate] Image baseImage = null!;
    [FromTemplate] Image shadowImage = null!;

    int index;

    /// <summary>The swatch's number, when it is tapped.</summary>
    public Signal<int> OnSelectColor { get; } = new();

    /// <summary>
    /// The index is read at the click, so the latest SetColor counts.
    /// </summary>
    protected override void OnCreate() => Node.Get<Q7Button>()?.Clicked.Subscribe(_ => OnSelectColor.Raise(index)).AddTo(this);

    public void SetColor(int index, Color color)
    {
        this.index = index;
        baseImage.Color = color;
        shadowImage.Color = Color.Mix(color, Color.Black, Shade);
    }
}
