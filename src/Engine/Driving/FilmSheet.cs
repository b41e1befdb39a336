/*
 * Steps the simulation through the given time, pictures the whole screen at even intervals and
 * draws the wanted part of each picture into a grid, row by row; the simulation stays advanced
 * afterwards.
 */
namespace Engine;

using SkiaSharp;

/// <summary>Lays evenly spaced frames side by side on one picture, to judge motion by.</summary>
static class FilmSheet
{
    const int MaxWidth = 2000, Gap = 4;

    /// <param name="part">Of the screen, counted from the top left.</param>
    public static void Write(Headless phone, string file, double seconds, int count, Rect part)
    {
        // Aims at a sheet 1.5 times as wide as high: 12 frames of a 100x200 part give sqrt(36) = 6
        // columns, so 2 rows. Clamp throws if count is below 1.
        var columns = Math.Clamp((int)Math.Ceiling(Math.Sqrt(count * 1.5 * part.Height / part.Width)), 1, count);
        var rows = (count + columns - 1) / columns;
        // Only ever shrinks, so that all columns with their gaps fit into MaxWidth.
        var cell = part.Size * Math.Min(1, ((float)MaxWidth / columns - Gap) / part.Width);
        using var sheet = SKSurface.Create(new SKImageInfo((int)(columns * (cell.X + Gap)), (int)(rows * (cell.Y + Gap))));
        sheet.Canvas.Clear(SKColors.White);

        var sampling = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        var stepsDone = 0;
        for (var i = 0; i < count; i++)
        {
            // The target counts from the start, so rounding doesn't add up: 4 frames over 1 second
            // come after 0, 20, 40 and 60 steps.
            for (; stepsDone < Math.Round(seconds * i / Math.Max(1, count - 1) / Headless.Frame); stepsDone++) phone.Step();
            using var frame = SKImage.FromEncodedData(phone.Window.Look().ToPng());
            var place = SKRect.Create(i % columns * (cell.X + Gap), i / columns * (cell.Y + Gap), cell.X, cell.Y);
            sheet.Canvas.DrawImage(frame, SKRect.Create(part.X, part.Y, part.Width, part.Height), place, sampling);
        }

        using var picture = sheet.Snapshot();
        using var png = picture.Encode();
        Headless.Write(file, png.ToArray());
    }
}
