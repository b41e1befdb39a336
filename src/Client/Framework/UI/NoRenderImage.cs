namespace Corvel.UI;

/// <summary>A place to touch that shows nothing.</summary>
public sealed class NoRenderImage : Image
{
    public NoRenderImage() => Color = Color.None;
}
