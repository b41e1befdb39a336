namespace Engine;

/// <summary>A text broken into lines and ready to be painted. Its own space has the top left corner at 0, y going up.</summary>
public sealed partial class TextLayout
{
    public Vector2 Size { get; }
}
