namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;

/// <summary>A saved outfit's picture, enlarged until the figure with its hat fills the box.</summary>
public sealed class CoordPicture : Q7RawImage
{
    /// <summary>In pixels; the texture doesn't know it more exactly.</summary>
    const int Step = 16;

    /// <summary>What the file shows, and what a figure without a hat needs of it.</summary>
    static readonly AvorinFraming whole = PelorinThumbnailCreator.NormalFraming, usual = new(2.415f, 2.415f);

    protected override void OnShown(Texture texture)
    {
        var (middle, size) = usual.Fit(HeightOf(texture));
        var part = size / whole.Size;
        Part = new((1 - part) / 2, (middle - size - whole.Bottom) / (2 * whole.Size), part, part);
    }

    /// <summary>Wings and hands may reach higher than the head, but not in the middle.</summary>
    static float HeightOf(Texture texture)
    {
        var row = 0;
        while (row < texture.Height && texture.IsClear(new(texture.Width * 0.4f, row, texture.Width * 0.2f, 1))) row += Step;
        return whole.Top - 2 * whole.Size * row / texture.Height;
    }
}
