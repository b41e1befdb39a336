namespace Engine;

/// <summary>
/// The "at" of templates. Lengths count from the edges that the anchor names towards the inside, from the middle to the right and up:
/// "bottom 0 48 320 88" lies 48 above the lower edge, "top-right 14 14 64 64" stands 14 off both edges.
/// The pivot lies at the anchor unless the template sets another.
/// </summary>
static class Placement
{
    public static bool Apply(Box box, string text, Vector2? pivot)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is 0 or > 5) return false;

        Span<float> numbers = stackalloc float[4];
        for (var i = 1; i < words.Length; i++)
        {
            if (!float.TryParse(words[i], System.Globalization.CultureInfo.InvariantCulture, out numbers[i - 1])) return false;
        }
        float a = numbers[0], b = numbers[1], c = numbers[2], d = numbers[3];
        switch (words[0])
        {
            case "fill": Set(box, Line.Between(a, c), Line.Between(d, b), pivot); break;
            case "top-fill": Set(box, Line.Between(c, d), Line.High(a, b), pivot); break;
            case "middle-fill": Set(box, Line.Between(c, d), Line.Middle(a, b), pivot); break;
            case "bottom-fill": Set(box, Line.Between(c, d), Line.Low(a, b), pivot); break;
            case "left-fill": Set(box, Line.Low(a, b), Line.Between(d, c), pivot); break;
            case "center-fill": Set(box, Line.Middle(a, b), Line.Between(d, c), pivot); break;
            case "right-fill": Set(box, Line.High(a, b), Line.Between(d, c), pivot); break;
            default:
                if (!Enum.TryParse<Align>(words[0].Replace("-", ""), ignoreCase: true, out var align) || char.IsAsciiDigit(words[0][0]))
                    return false;

                var across = ((int)align % 3) switch { 0 => Line.Low(a, c), 1 => Line.Middle(a, c), _ => Line.High(a, c) };
                var up = ((int)align / 3) switch { 0 => Line.High(b, d), 1 => Line.Middle(b, d), _ => Line.Low(b, d) };
                Set(box, across, up, pivot);
                break;
        }
        return true;
    }

    static void Set(Box box, Line x, Line y, Vector2? pivot)
    {
        box.AnchorMin = new(x.AnchorMin, y.AnchorMin);
        box.AnchorMax = new(x.AnchorMax, y.AnchorMax);
        box.Pivot = pivot ?? new((x.AnchorMin + x.AnchorMax) / 2, (y.AnchorMin + y.AnchorMax) / 2);
        box.OffsetMin = new(x.Min, y.Min);
        box.OffsetMax = new(x.Max, y.Max);
    }

    /// <summary>One direction: anchors, and the edges seen from them.</summary>
    readonly record struct Line(float AnchorMin, float AnchorMax, float Min, float Max)
    {
        public static Line Between(float low, float high) => new(0, 1, low, -high);
        public static Line Low(float start, float length) => new(0, 0, start, start + length);
        public static Line Middle(float middle, float length) => new(0.5f, 0.5f, middle - length / 2, middle + length / 2);
        public static Line High(float start, float length) => new(1, 1, -start - length, -start);
    }
}
