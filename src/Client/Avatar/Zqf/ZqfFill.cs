/*
 * Reads a contour's fill from the file, where the style comes first and decides which fields
 * follow. ZqfContour draws solid fills only, but gradients and bitmaps must still be read in full,
 * since the contour's points come right after them in the same stream.
 */
namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>How a contour is filled: with a colour, a gradient or a bitmap.</summary>
public sealed record ZqfFill(FILL_TYPES Style)
{
    public Rgba Color { get; init; }

    public IReadOnlyList<Rgba> Colors { get; init; } = [];

    /// <summary>Where the gradient's colours lie, from 0 to 1.</summary>
    public IReadOnlyList<float> Stops { get; init; } = [];

    /// <summary>In 255ths of the half width, from the middle.</summary>
    public short FocalPoint { get; init; }
    public bool LinearRgb { get; init; }
    public FILL_OVERFLOW_TYPES Overflow { get; init; }
    public Matrix3x2 Matrix { get; init; } = Matrix3x2.Identity;
    public Vector2 StartPoint { get; init; }

    public bool BitmapIsClipped { get; init; }
    public string BitmapPath { get; init; } = "";

    internal static ZqfFill Read(ZqfTreeReader reader, Rect rect)
    {
        var style = reader.File.Read<FILL_TYPES>();
        // The second arm takes the styles up to the inner radial gradient that aren't solid. A
        // style without an arm of its own has no further data read.
        return style switch
        {
            FILL_TYPES.FILL_SOLID => new(style) { Color = reader.File.ReadColor() },
            <= FILL_TYPES.FILL_INNER_RADIALGRADIENT => ReadGradient(reader, style, rect),
            FILL_TYPES.FILL_BITMAP => new(style) { BitmapIsClipped = reader.File.Read<sbyte>() > 0, BitmapPath = reader.ReadString() },
            _ => new(style),
        };
    }

    static ZqfFill ReadGradient(ZqfTreeReader reader, FILL_TYPES style, Rect rect)
    {
        var file = reader.File;
        // Initialisers run in the order they are written, which is the order in the file; moving
        // one would shift the reads after it.
        var fill = new ZqfFill(style)
        {
            Colors = reader.ReadArray(file.Read<byte>(), file.ReadColor),
            Stops = reader.ReadArray(file.Read<byte>(), () => file.Read<byte>() / 255f),
            FocalPoint = file.Read<short>(),
            LinearRgb = file.Read<sbyte>() > 0,
            Overflow = file.Read<FILL_OVERFLOW_TYPES>(),
            Matrix = file.Read<Matrix3x2>(),
        };
        // The start needs the focal point, so it is set in a second step. For a rectangle from x 0
        // to 100, a focal point of 51 gives 50 + 0.2 * 50 = 60.
        return fill with
        {
            StartPoint = style == FILL_TYPES.FILL_LINEARGRADIENT
                ? new(rect.X, rect.Center.Y)
                : new(rect.Center.X + fill.FocalPoint / 255f * rect.Width / 2, rect.Y),
        };
    }
}
