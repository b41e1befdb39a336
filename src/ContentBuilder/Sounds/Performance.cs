/*
 * Turns one take of a score into timed tones for each part. The constructor walks the take's
 * sections: BarStarts lays out their bars from the current Length, Play reads each part's signs
 * against them, and Length then moves to the section's end. The held counts carry over, so a '-'
 * at the start of a section prolongs notes from the one before.
 */
namespace ContentBuilder.Sounds;

/// <summary>The notes of a score as they are played: in seconds, with accents and swing.</summary>
sealed class Performance
{
    const double Roll = 0.024;

    readonly Score score;
    /// <summary>
    /// How many tones at the end of each part's list came from its latest sign and still grow with
    /// '-'; a rest sets it to 0.
    /// </summary>
    readonly int[] held;

    /// <summary>The tones of each part, in the order of <see cref="Score.Parts"/>.</summary>
    public List<Tone>[] Parts { get; }

    public double Length { get; private set; }

    public Performance(Score score, int take = 0)
    {
        this.score = score;
        held = new int[score.Parts.Count];
        Parts = [.. score.Parts.Select(_ => new List<Tone>())];
        foreach (var section in score.Takes[take])
        {
            var starts = BarStarts(section);
            for (var part = 0; part < score.Parts.Count; part++)
                if (section.Find(score.Parts[part].Name) is { } line)
                    Play(line, section.Find("chords"), starts, part);
            Length = starts[^1];
        }
    }

    double[] BarStarts(Section section)
    {
        var starts = new double[section.Bars + 1];
        starts[0] = Length;
        for (var bar = 0; bar < section.Bars; bar++)
            starts[bar + 1] = starts[bar] + 60 * score.Beats / Tempo(section, bar);
        return starts;
    }

    double Tempo(Section section, int bar) => section.Find("tempo") is not { } line ? score.Tempo
        : line.Bars[bar] is [var word] && line.Source.Number(word) is >= 20 and <= 400 and var tempo ? tempo
        : throw line.Source.Fault("expected one tempo a bar, from 20 to 400");

    void Play(ScoreLine line, ScoreLine? chords, double[] starts, int part)
    {
        var tones = Parts[part];
        for (var bar = 0; bar < line.Bars.Length; bar++)
        {
            var signs = line.Bars[bar];
            for (var i = 0; i < signs.Length; i++)
            {
                var (start, end) = (Time(i), Time(i + 1));
                if (signs[i] == "-")
                {
                    for (var last = tones.Count - held[part]; last < tones.Count; last++)
                        tones[last] = tones[last] with { Length = end - tones[last].Start };
                    continue;
                }
                held[part] = 0;
                if (signs[i] == ".")
                    continue;
                // The chord is looked up only when a sign has a digit, so parts with plain notes
                // need no 'chords' line.
                var (chord, accent) = (new Lazy<Chord>(() => ChordAt(bar, i, signs.Length)), Accent(i, signs.Length));
                foreach (var (note, decibels, late) in Read(signs[i], line, score.Parts[part], chord))
                {
                    tones.Add(new Tone(note, start + late, end - start - late, line.Decibels(bar) + accent + decibels));
                    held[part]++;
                }
            }

            double Time(int sign) =>
                starts[bar] + Swung(sign * score.Beats / (double)signs.Length) / score.Beats * (starts[bar + 1] - starts[bar]);
        }

        Chord ChordAt(int bar, int sign, int count)
        {
            var bars = chords?.Bars ?? throw line.Source.Fault("numbers need a line 'chords'");
            // For sign 5 of 8 over two chords, 5 * 2 / 8 = 1 picks the second; a '-' there leads
            // back to the chord before, across bars if need be.
            var place = sign * bars[bar].Length / count;
            while (bars[bar][place] == "-" && (place > 0 || bar > 0))
                place = place > 0 ? place - 1 : bars[--bar].Length - 1;
            return Chord.Parse(bars[bar][place], chords.Source).Up(chords.Up);
        }
    }

    double Swung(double beat)
    {
        // The small term keeps a beat like 2.9999999999 from counting as the end of beat 2. With a
        // swing of 0.6, beat 1.5 moves to 1.6 and 1.25 to 1.3.
        var (whole, part) = (Math.Floor(beat + 1e-9), beat - Math.Floor(beat + 1e-9));
        return whole + (part < 0.5 ? part * 2 * score.Swing : score.Swing + (part - 0.5) * 2 * (1 - score.Swing));
    }

    /// <summary>
    /// With 8 signs in 4 beats, sign 2 is on a beat (2 * 4 % 8 = 0) and gets -1.2, while sign 1
    /// gets -2.2.
    /// </summary>
    double Accent(int sign, int count) => sign == 0 ? 0 : sign * score.Beats % count == 0 ? -1.2 : -2.2;

    static IEnumerable<(int Note, double Decibels, double Late)> Read(string sign, ScoreLine line, Part part, Lazy<Chord> chord)
    {
        var late = 0.0;
        for (var rest = sign; rest != "";)
        {
            var end = rest.IndexOfAny(['+', '~']);
            var name = end < 0 ? rest : rest[..end];
            var bare = name.TrimEnd('\'', ',');
            var decibels = name[bare.Length..].Sum(mark => mark == '\'' ? 3 : -4);
            // Digits name tones of the chord, which ChordAt has raised already, so line.Up is
            // added to written pitches only.
            var note = bare is [>= '0' and <= '9' and var number]
                ? chord.Value.Note(number - '0', part.Low, part.High)
                : Pitch.Parse(bare, line.Source) + line.Up;
            yield return (note, decibels, late);
            // Only '~' delays what follows: in 'c4~e4~g4' the notes come 0, 24 and 48 ms late.
            late += end >= 0 && rest[end] == '~' ? Roll : 0;
            rest = end < 0 ? "" : rest[(end + 1)..];
        }
    }
}
