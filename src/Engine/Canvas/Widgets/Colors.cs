namespace Engine;

/// <summary>Tints of a widget's face.</summary>
public readonly record struct Colors(Color Normal, Color Pressed, Color Greyed)
{
    public static readonly Colors Plain = new(Color.White, Color.White, Color.White);
}
