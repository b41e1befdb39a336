/*
 * Reads a word of a recipe as one or more values and gives the value at any time. Without a time
 * of its own, a curve stretches over the note.
 */
namespace ContentBuilder.Sounds;

/// <summary>A value that stands still, or moves evenly through several during a note or within a given time.</summary>
sealed class Curve(double[] values, double? seconds, bool inRatio)
{
    public bool Moves => values.Length > 1;
    public double First => values[0];

    public double At(double time, double noteLength)
    {
        if (values.Length == 1)
            return values[0];
        var place = Math.Clamp(time / (seconds ?? noteLength), 0, 1) * (values.Length - 1);
        // At the very end `place` is the last index; staying one below it gives the last value
        // with a part of 1.
        var index = Math.Min((int)place, values.Length - 2);
        var (from, to, part) = (values[index], values[index + 1], place - index);
        // In ratio, halfway from 100 to 400 is 200; otherwise it is 250.
        return inRatio ? from * Math.Pow(to / from, part) : from + (to - from) * part;
    }

    /// <summary>"900", "a>b>c" or "a>b/80".</summary>
    public static Curve Parse(string word, SourceLine line, bool inRatio)
    {
        var slash = word.IndexOf('/');
        double? seconds = slash < 0 ? null : line.Number(word[(slash + 1)..]) / 1000;
        var values = (slash < 0 ? word : word[..slash]).Split('>').Select(line.Number).ToArray();
        // Without a slash `seconds` is null, which compares as false and passes.
        if (seconds <= 0 || inRatio && values.Any(value => value <= 0))
            throw line.Fault($"'{word}' must be above 0");
        return new Curve(values, seconds, inRatio);
    }
}
