/*
 * Renders a score or recipe to OGG bytes, a take at a time, and passes an OGG file through
 * unchanged. Mixdown reads the source at once but finishes a take only when it is asked for, so
 * Render makes just the first. Finish plays the tones into a Mix, then adds the room, folds or
 * cuts, and sets the level last, because the steps before it change the loudness.
 */
namespace ContentBuilder.Sounds;

/// <summary>Turns a sound's source into the OGG that the game plays.</summary>
public static class SoundRenderer
{
    const double QuietestEnd = -62, HighestPeak = -2, HighestOfMusic = -11, LongestRing = 6;

    /// <summary>Instruments of wood and gut are dark together, so music gets so many decibels of air above a frequency.</summary>
    const double Air = 9, AirFrom = 1600;

    public static byte[] Render(string file) => RenderTakes(file).First();

    public static IEnumerable<byte[]> RenderTakes(string file) => Path.GetExtension(file) == ".ogg"
        ? [File.ReadAllBytes(file)]
        : Mixdown(file).Select(mix => OggWriter.Write(mix, Family.IsMusic(Path.GetFileName(file)) ? 0.15f : 0.3f));

    /// <summary>Each take of a sound, as it is asked for.</summary>
    internal static IEnumerable<Mix> Mixdown(string file) => Path.GetExtension(file) switch
    {
        ".score" when Score.Read(file) is var score => score.Takes.Select((_, take) => Finish(file, score, take)),
        ".recipe" when Recipe.Read(file) is var recipe => recipe.Takes.Count > 0
            ? recipe.Takes.Select((_, take) => Finish(file, recipe, take))
            : throw new ContentException(file, 1, "an effect needs a line 'alone' with its note and length"),
        _ => throw new ContentException(file, 1, "a sound is a score, a recipe or an OGG file"),
    };

    static Mix Finish(string file, Recipe recipe, int take)
    {
        var (note, seconds) = recipe.Takes[take];
        var mix = new Mix();
        new Synthesizer(mix).Play(recipe, new Tone(note, 0, seconds, 0), Dice.For(take, 0, 0));
        if (recipe.Room is { } room)
            Room.Add(mix, room, 0);
        Cut(mix);
        SetLevel(mix, file, recipe.Loud);
        return mix;
    }

    static Mix Finish(string file, Score score, int take)
    {
        var performance = new Performance(score, take);
        var mix = new Mix();
        mix.Resize((int)((performance.Length + LongestRing) * Mix.Rate));
        for (var part = 0; part < score.Parts.Count; part++)
            Play(mix, score, performance, part);
        if (score.Room is { } room)
            Room.Add(mix, room, score.Seed);
        var music = Family.IsMusic(Path.GetFileName(file));
        // A loop must last exactly as long as its bars, so its ringing and reverb wrap to the
        // start; anything else keeps its tail until that falls below the floor in Cut.
        if (score.Loop)
            mix.Fold((int)Math.Round(performance.Length * Mix.Rate));
        else
            Cut(mix);
        if (music)
            mix.Brighten(Air, AirFrom);
        // Fades 2 ms in and 10 ms out, so both ends meet at zero where the loop starts again.
        if (score.Loop && music)
            mix.Fade(Mix.Rate / 500, Mix.Rate / 100);
        SetLevel(mix, file, score.Loud);
        return mix;
    }

    /// <summary>Plays one part of a score alone.</summary>
    internal static void Play(Mix mix, Score score, Performance performance, int part)
    {
        var synthesizer = new Synthesizer(mix);
        var (player, tones) = (score.Parts[part], performance.Parts[part]);
        for (var i = 0; i < tones.Count; i++)
        {
            // Each tone gets its own dice from seed, part and index. The draws go to the start,
            // the level and then the synthesizer, and another order would change the sound.
            var dice = Dice.For(score.Seed, part, i);
            // A shifted start keeps the written end: a tone at 1 for 0.5 seconds that starts at
            // 1.02 lasts 0.48, though never under 0.03.
            var start = Math.Max(0, tones[i].Start + score.Loose * dice.Normal());
            synthesizer.Play(player.Recipe, tones[i] with
            {
                Start = start,
                Length = Math.Max(0.03, tones[i].Start + tones[i].Length - start),
                Decibels = tones[i].Decibels + dice.Spread(),
                PartLevel = player.Level,
                Pan = player.Pan,
            }, dice);
        }
    }

    /// <summary>Ends the sound where nobody hears it any more.</summary>
    static void Cut(Mix mix)
    {
        // The floor lies 62 dB below the peak, and both channels must be under it to be cut. In a
        // silent mix it is 0, so nothing is cut.
        var floor = mix.Peak() * Math.Pow(10, QuietestEnd / 20);
        var end = mix.Length;
        while (end > 1 && Math.Abs(mix.Left[end - 1]) < floor && Math.Abs(mix.Right[end - 1]) < floor)
            end--;
        mix.Resize(end);
        mix.Fade(0, Mix.Rate / 200);
    }

    static void SetLevel(Mix mix, string file, double? loud)
    {
        var key = Path.GetFileNameWithoutExtension(file);
        var loudness = new Loudness(mix);
        var music = Family.IsMusic(key);
        var now = music ? loudness.Gated : loudness.Loudest;
        if (!double.IsFinite(now) || now < -150)
            throw new ContentException(file, 1, "the sound is silent");
        var wanted = (loud ?? Family.Loud(key)) - now;
        // Decibels left until the peak reaches -2 dB. An effect that wants 14 but has 8 gets 8;
        // music gets all it wants, and Limit then brings its peaks down to -11 dB.
        var room = HighestPeak - 20 * Math.Log10(mix.Peak());
        mix.Scale(Math.Pow(10, (music ? wanted : Math.Min(wanted, room)) / 20));
        if (music)
            mix.Limit((float)Math.Pow(10, HighestOfMusic / 20));
    }
}
