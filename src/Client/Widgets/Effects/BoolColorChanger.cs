/*
 * Keeps a flag and paints the graphic in the colour that belongs to it. A Color set directly lasts
 * only until Current is next set or the component is enabled again.
 */
namespace Varnel.Ostrel;

/// <summary>Colours a graphic by a flag.</summary>
public sealed class BoolColorChanger : Component
{
    [FromTemplate] bool current;
    [FromTemplate] Color trueColor = Color.White;
    [FromTemplate] Color falseColor = Color.White;

    public Drawable Graphic => field ??= Node.Get<Drawable>()!;
    public Box RectTransform => Box;
    public Color Color { get => Graphic.Color; set => Graphic.Color = value; }

    public bool Current
    {
        get => current;
        set
        {
            current = value;
            Color = value ? trueColor : falseColor;
        }
    }

    /// <summary>
    /// Looks idle, but the setter applies the colour for the flag from the template.
    /// </summary>
    protected override void OnEnable() => Current = current;
}
