namespace Engine;

using System.Text;
using SkiaSharp;

/// <summary>The game's font, and the system's for what it lacks.</summary>
static class Fonts
{
    static readonly List<FontFace> faces = [];
    static readonly Dictionary<(string Family, int Weight), FontFace> fallbacks = [];

    public static readonly FontFace Regular = Load("NotoSansCJK-Regular.ttc", SKFontStyle.Normal);
    public static readonly FontFace Bold = Load("NotoSansCJK-Bold.ttc", SKFontStyle.Bold);

    static Fonts()
    {
        // By default a few hundred letters push each other out.
        SKGraphics.SetFontCacheLimit(32 << 20);
        // Each size and outline in the cache also takes some 150 kB, which that limit doesn't count.
        SKGraphics.SetFontCacheCountLimit(128);
    }

    public static FontFace Face(byte number) => faces[number];

    /// <summary>A font of the system that has the character, or null. Emoji come in colour.</summary>
    public static FontFace? Fallback(Rune rune, SKFontStyle style)
    {
        var typeface = SKFontManager.Default.MatchCharacter(null, style, ["ja", "und-Zsye"], rune.Value);
        if (typeface is null || faces.Count >= TextCell.Icon) return null;

        var key = (typeface.FamilyName, style.Weight);
        if (!fallbacks.TryGetValue(key, out var face)) fallbacks[key] = face = Add(typeface, style);
        return face;
    }

    static FontFace Load(string file, SKFontStyle style) =>
        Add((Installed.Find(Path.Combine("fonts", file)) is { } path ? SKTypeface.FromFile(path) : null) ?? System(style), style);

    static SKTypeface System(SKFontStyle style) =>
        SKFontManager.Default.MatchCharacter(null, style, ["ja"], 'あ') ?? SKTypeface.FromFamilyName(null, style);

    static FontFace Add(SKTypeface typeface, SKFontStyle style)
    {
        var face = new FontFace(typeface, style, (byte)faces.Count);
        faces.Add(face);
        return face;
    }
}
