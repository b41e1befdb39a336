namespace Engine;

/// <summary>A text that <see cref="TextViews"/> shows in somebody's box.</summary>
sealed class TextView : Label
{
    public void Show(string text, in TextStyle style)
    {
        Text = text;
        Style = style;
        Color = style.Color;
    }
}
