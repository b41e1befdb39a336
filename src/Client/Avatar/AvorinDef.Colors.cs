/*
 * Builds the avatar's colour tables once, when the class is initialised, and hands out the one
 * that belongs to a ColorType. Body colours carry hand-written keys, while the other palettes go
 * through Numbered, which makes the key the entry's position. Each key leads to an array of tones
 * whose length depends on the palette: four for the body, two for eyes and mouth, one for eyebrows
 * and cheeks. GetColorList returns these shared tables, not copies, so writing into an array would
 * change that colour for every later reader.
 */
namespace Varnel.Ostrel.Avatar;

public static partial class AvorinDef
{
    // The greys that art is painted in, and that the player's colours replace.
    public static readonly Color SrcColorBcA = Grey(230), SrcColorBcB = Grey(179), SrcColorBcC = Grey(153), SrcColorBcD = Grey(189);
    /// <summary>
    /// SrcColorHcA and SrcColorHxA are the same grey, 204, so the value alone can't tell them
    /// apart.
    /// </summary>
    public static readonly Color SrcColorHcA = Grey(204), SrcColorHcB = Grey(187), SrcColorHxA = Grey(204), SrcColorHxB = Grey(32);
    /// <summary>
    /// 179 is also the value of SrcColorBcB and SrcColorMTcA, so a lookup by grey has to know which
    /// part it is painting.
    /// </summary>
    public static readonly Color SrcColorEYcA = Grey(156), SrcColorEYcB = Grey(0), SrcColorEWcA = Grey(179);
    /// <summary>
    /// 153 occurs twice here and once more as SrcColorBcC.
    /// </summary>
    public static readonly Color SrcColorMTcA = Grey(179), SrcColorMTcB = Grey(153), SrcColorCKcA = Grey(153);
    public static readonly Color SrcColorNone = Color.White.Fade(0);

    /// <summary>Skin, shade, deep tone and outline, in the order of the colour picker. Outfits store the keys, which have gaps.</summary>
    public static IReadOnlyDictionary<int, Color[]> BodyColorList { get; } = new OrderedDictionary<int, Color[]>
    {
        [0] = Colors(0xFFECE0, 0xFFC6B0, 0xEAA9A9, 0x877774),
        [3] = Colors(0xFFF0E0, 0xF9D0BB, 0xEDB5AB, 0x877774),
        [6] = Colors(0xFFF4F2, 0xF7C6C6, 0xF0AEB9, 0x877774),
        [12] = Colors(0xE6B48F, 0xCA8067, 0xC2765B, 0x877774),
        [15] = Colors(0xF0B8A8, 0xCC8D82, 0xBF7973, 0x877774),
        [1] = Colors(0xFFE1CC, 0xF9B6AB, 0xF5A8A2, 0x877774),
        [4] = Colors(0xFFEBCC, 0xF9C8A9, 0xF2B191, 0x877774),
        [7] = Colors(0xFFEBE9, 0xF9B9BD, 0xF0ADBB, 0x877774),
        [19] = Colors(0xF4F0F7, 0xC4B6D1, 0xD996AE, 0x877774),
        [22] = Colors(0xF0F4F5, 0xC4BFE0, 0xD49FBA, 0x877774),
        [13] = Colors(0xCC9871, 0xB3785B, 0x995345, 0x877774),
        [16] = Colors(0xD8998B, 0xBA7165, 0xAB5D5D, 0x877774),
        [24] = Colors(0x615C59, 0x403C3A, 0x401A1A, 0x877774),
        [25] = Colors(0xF2F2F2, 0xD1C6C0, 0xCCBCBC, 0x877774),
        [26] = Colors(0xE0D8CF, 0xB3A493, 0xB0967B, 0x877774),
        [27] = Colors(0xC8EBEB, 0xAABFD4, 0xCCA9BC, 0x877774),
        [28] = Colors(0xC1B5D4, 0x8893C2, 0xA16B8F, 0x877774),
        [29] = Colors(0xB5D9B2, 0x6AB097, 0x6297A3, 0x877774),
        [30] = Colors(0xE6677C, 0xB33F52, 0x8C2A4C, 0x877774),
        [31] = Colors(0x6796E6, 0x486CB3, 0x694BA6, 0x877774),
        [32] = Colors(0xFFE494, 0xFFAE59, 0xFF9766, 0x877774),
        [33] = Colors(0xFFC9DA, 0xFA96BE, 0xCC8FC1, 0x877774),
        [34] = Colors(0xFF9F63, 0xFF5C4D, 0xE8424F, 0x877774),
    };

    /// <summary>The dark and the light tone.</summary>
    public static IReadOnlyDictionary<int, Color[]> EyeColorList { get; } = Numbered(
        tones => Colors(tones.Item1, tones.Item2),
        (0x2D1C16, 0x4C3A2F), (0x492017, 0x753E2C), (0x753E2C, 0xAA6F57), (0x7C3918, 0xCC9E61), (0x580009, 0xA30006),
        (0x7F001E, 0xF80539), (0xAA0457, 0xF40683), (0xE70070, 0xFF828D), (0x873C36, 0xFE9F8C), (0xA30006, 0xF03C02),
        (0xF03C02, 0xFC9F2C), (0xFFAF22, 0xFFE85F), (0x634A17, 0x7D9E3C), (0x225B39, 0x77AB59), (0x73A055, 0xC9DF8A),
        (0x18676B, 0xACE6A9), (0x0A4C4C, 0x1D7272), (0x019FBA, 0x16EAC8), (0x002E66, 0x005BC5), (0x006693, 0x00B4FC),
        (0x444981, 0x6D8EBB), (0x317F91, 0x81B7C6), (0x7926AA, 0xCE82E0));

    /// <summary>
    /// One tone each, under keys 0 to 21. An entry put in the middle would shift the keys after it,
    /// and with them the colours that stored keys select, so new ones belong at the end.
    /// </summary>
    public static IReadOnlyDictionary<int, Color[]> EyebrowColorList { get; } = Numbered(
        rgb => Colors(rgb),
        0x2B2827, 0x9A9A9B, 0xE5E5EA, 0x725447, 0xA85535, 0xE8A256, 0x9B0D1E, 0xEF6A7A, 0xFFCFCF, 0xF7C800, 0xFFDA3E,
        0xFFFC9F, 0x2D6325, 0x3EB226, 0xA3FF8D, 0x013368, 0x2265A8, 0x6AB0EA, 0x652F72, 0xD0C0F0, 0xE6DD90, 0xA4A37F);

    /// <summary>Line and inside, which are alike.</summary>
    public static IReadOnlyDictionary<int, Color[]> MouthColorList { get; } = Numbered(
        rgb => Colors(rgb, rgb),
        0xA30006, 0xF24195, 0xD992CE, 0xFF7887, 0xFFB5BA, 0xFF8260, 0xFFD06F, 0xF2EF9B, 0xB1E0B1, 0x96B853,
        0x679D61, 0xB4D4E3, 0x39C0F7, 0x7DA7E4, 0x3A7CC9, 0xE6C393, 0xCB7467, 0x683542, 0x94827E, 0x33182A);

    /// <summary>
    /// One tone each, under keys 0 to 10; the order matters as it does for the eyebrows.
    /// </summary>
    public static IReadOnlyDictionary<int, Color[]> CheekColorList { get; } = Numbered(
        rgb => Colors(rgb),
        0xFFB3B3, 0xFF9191, 0xF79999, 0xB37987, 0xFFBFB2, 0xFFD1A6, 0xF7C3D4, 0xEBCCED, 0xD8EDEB, 0xE2E6AE, 0xFFF5E8);

    /// <summary>Null for what has no colours.</summary>
    public static IReadOnlyDictionary<int, Color[]>? GetColorList(ColorType type) => type switch
    {
        ColorType.BODY => BodyColorList,
        ColorType.EYE => EyeColorList,
        ColorType.EYEBROW => EyebrowColorList,
        ColorType.MOUTH => MouthColorList,
        ColorType.CHEEK => CheekColorList,
        _ => null,
    };

    /// <summary>
    /// The same value in all three channels, from 0 for black to 255 for white.
    /// </summary>
    static Color Grey(byte value) => new Rgba(value, value, value);

    /// <summary>
    /// Splits each 0xRRGGBB number by shifting, where the cast to byte keeps just the lowest eight
    /// bits: 0xFFC6B0 gives FF, C6 and B0. Bits above the red are dropped, so an alpha can't be
    /// passed this way. The tones keep the order of the arguments.
    /// </summary>
    static Color[] Colors(params int[] rgbs) => [.. rgbs.Select(rgb => (Color)new Rgba((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb))];

    /// <summary>
    /// Keys count up from 0 in the order of the arguments, and enumeration follows that order too.
    /// T is one number for a single tone or a pair for two, and toColors turns it into the array.
    /// </summary>
    static OrderedDictionary<int, Color[]> Numbered<T>(Func<T, Color[]> toColors, params T[] entries) =>
        new(entries.Select((entry, index) => KeyValuePair.Create(index, toColors(entry))));
}
