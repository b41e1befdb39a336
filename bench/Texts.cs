/*
 * Times TextLayout.Measure against SKFont.MeasureText on texts that end in a running number. Both
 * sides draw from the same counter, so no text comes twice and no stored measurement can answer
 * for it.
 */
using Engine;
using SkiaSharp;

namespace Bench;

/// <summary>1,000 texts that were never measured before.</summary>
static class Texts
{
    const int count = 1000, frames = 10;

    public static Result Run(Headless phone)
    {
        var style = new TextStyle { Size = 27 };
        using var face = SKTypeface.FromFile(Path.Combine(Fonts(), "NotoSansCJK-Regular.ttc"));
        using var font = new SKFont(face, 27) { Subpixel = true, Hinting = SKFontHinting.Slight };
        var number = 0;
        var sum = 0f;
        return Result.Compare("1,000 new texts measured", frames, _ =>
        {
            for (var i = 0; i < count; i++) sum += TextLayout.Measure(Next(), style).X;
        }, _ =>
        {
            for (var i = 0; i < count; i++) sum += font.MeasureText(Next());
        });

        string Next() => $"はちみつ林檎の木がみのりました {++number}";
    }

    static string Fonts()
    {
        // Climbs from the program's folder until one contains build/fonts. Above the root Parent
        // is null, which ends the loop and leads to the exception.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "build", "fonts"))) return Path.Combine(folder.FullName, "build", "fonts");
        throw new DirectoryNotFoundException("The fonts are missing; ./play fetches them");
    }
}
