namespace Varnel.Ostrel;

public static class FixAspectExtensions
{
    /// <summary>Shrinks the picture's box to the picture's own proportions.</summary>
    public static void FixAspect(this Picture image) => image.FixAspect(image.Box.Rect.Size);

    /// <summary>Makes the picture as large as it can be inside a size, in its own proportions.</summary>
    public static void FixAspect(this Picture image, Vector2 originalSize)
    {
        Vector2 size = image.Source switch
        {
            Texture texture => new(texture.Width, texture.Height),
            RenderTarget target => new(target.Width, target.Height),
            _ => default,
        };
        if (size.X <= 0 || size.Y <= 0) return;

        var box = image.Box;
        var around = (box.Parent as Box)?.Rect.Size ?? default;
        box.Grow = size * Math.Min(originalSize.X / size.X, originalSize.Y / size.Y) - (box.AnchorMax - box.AnchorMin) * around;
    }
}
