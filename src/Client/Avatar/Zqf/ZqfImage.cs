namespace Varnel.Ostrel.Avatar.Zqf;

/// <summary>A bitmap's rectangle on an atlas page, in pixels from the top left of a page of the given size.</summary>
/// <param name="Rotated">It lies on the page turned by a quarter.</param>
/// <param name="UvCorrect">Its edge pixels can be used; else the rectangle is pulled one pixel inwards.</param>
public sealed record ZqfImage(
    string Filename, bool Rotated, bool UvCorrect, int Left, int Top, int Right, int Bottom, int PageWidth, int PageHeight)
{
    /// <summary>The texture index that leaves the page's name as it is.</summary>
    public const byte NoVariant = 255;

    /// <summary>Pages are named with a variant's number at their end, as in "page_0_2.png".</summary>
    public string PathOfVariant(byte textureIndex) =>
        textureIndex == NoVariant ? Filename : $"{Filename[..(Filename.LastIndexOf('_') + 1)]}{textureIndex}{Path.GetExtension(Filename)}";

    /// <summary>The bitmap hangs from its top left corner.</summary>
    internal void Fill(Shape quad)
    {
        var inset = UvCorrect ? 0 : 1;
        float left = (float)(Left + inset) / PageWidth, right = (float)(Right - inset) / PageWidth;
        float top = 1 - (float)(Top + inset) / PageHeight, bottom = 1 - (float)(Bottom - inset) / PageHeight;
        var size = Rotated ? new Vector2(Bottom - Top, Right - Left) : new Vector2(Right - Left, Bottom - Top);
        Vector2[] coords = Rotated
            ? [new(right, bottom), new(right, top), new(left, bottom), new(left, top)]
            : [new(left, bottom), new(right, bottom), new(left, top), new(right, top)];
        quad.Set([new(0, -size.Y), new(size.X, -size.Y), new(0, 0), new(size.X, 0)], coords, [0, 2, 1, 1, 2, 3]);
    }
}
