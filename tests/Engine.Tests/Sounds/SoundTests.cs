/*
 * Renders small scores and recipes to Ogg files and checks their length, loudness, notes, takes
 * and fault messages. Each test writes its sources into a temporary folder of its own, which the
 * constructor fills with the bell recipe that the score names and Dispose deletes. Decode turns a
 * rendered file back into a Mix, so that it can be measured like one that was never encoded.
 */
namespace Engine.Tests.Sounds;

using ContentBuilder;
using ContentBuilder.Sounds;
using NVorbis;

public sealed class SoundTests : IDisposable
{
    const string Score = """
        key G
        tempo 97
        beats 3
        loose 12
        loop
        room -12 0.8
        part bell bell 0 pan 20 from g4
        order A
        [A]
        chords  | G | D7sus |
        bell mf | . . . | . . 1+2 |
        """;

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public SoundTests() => Write("bell.recipe", "sine level -9 ring 3000 copies 2 4\nnoise band 3000 1 level -30 ring 30");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_loop_is_as_long_as_its_bars_and_begins_with_what_still_rings()
    {
        var sound = Decode(SoundRenderer.Render(Write("bgm_x.score", Score)));

        // Two bars of three beats at 97 a minute last about 3.71 seconds, which is 178,144 samples
        // at 48,000 a second.
        Assert.Equal((int)Math.Round(6 * 60 / 97.0 * 48000), sound.Length);
        // From 0.1 to 1 second. The bell rests in the whole first bar, so what sounds here is the
        // end of the loop ringing on into its beginning.
        Assert.InRange(sound.Left[4800..48000].ToArray().Max(), 0.01, 1);
    }

    [Fact]
    public void An_effect_keeps_its_attack_in_the_file()
    {
        var file = Write("se_x.recipe", "alone a4 50\nsine attack 0.5 ring 60");

        var (before, after) = (SoundRenderer.Mixdown(file).Single(), Decode(SoundRenderer.Render(file)));

        Assert.Equal(before.Length, after.Length);
        // The first 480 samples are 10 milliseconds, where an encoder could smear a sharp attack.
        for (var i = 0; i < 480; i++)
            Assert.InRange(after.Left[i] - before.Left[i], -0.05f, 0.05f);
    }

    /// <summary>
    /// The file is written anew before each rendering, so its time stamp must not find its way into
    /// the bytes.
    /// </summary>
    [Fact]
    public void The_same_source_gives_the_same_bytes() => Assert.Equal(
        SoundRenderer.Render(Write("bgm_x.score", Score)),
        SoundRenderer.Render(Write("bgm_x.score", Score)));

    [Fact]
    public void A_kilohertz_at_minus_20_on_both_sides_reads_minus_20()
    {
        var mix = new Mix();
        // Two seconds of a sine with the amplitude 0.1, which is 20 · log10(0.1) = -20 decibels.
        mix.Add(0, [.. Enumerable.Range(0, 96000).Select(i => (float)(0.1 * Math.Sin(2 * Math.PI * 997 * i / 48000)))], 1, 0);

        Assert.Equal(-20, new Loudness(mix).Gated, 0.1);
        Assert.Equal(-20, new Loudness(mix).Loudest, 0.1);
    }

    [Theory]
    [InlineData("bgm_x.score", "", -25)]
    [InlineData("bgm_x.score", "loud -27\n", -27)]
    public void Music_is_as_loud_as_its_family_unless_it_says_otherwise(string name, string line, double loud) =>
        Assert.Equal(loud, new Loudness(Decode(SoundRenderer.Render(Write(name, line + Score)))).Gated, 0.3);

    [Fact]
    public void A_section_can_repeat_another_in_a_higher_key()
    {
        var score = Score.Replace("order A", "order A B") + "\n[B like A up 3]\nbell mf | d4 . . | . . 1+2 |";

        // Needs the full name, as the constant Score hides the type here.
        var notes = new Performance(ContentBuilder.Sounds.Score.Read(Write("bgm_x.score", score))).Parts[0].Select(tone => tone.Note);

        // D7sus over g4 begins with g and a; three semitones higher it is F7sus, with bb and c.
        Assert.Equal([67, 69, 62, 70, 72], notes);
    }

    [Theory]
    [InlineData("bgm_x.score", Score + "\n[B]\nbell mf | b4 . . |", "order A", "order A\norder B")]
    [InlineData("se_x.recipe", "alone a4 50\nsine ring 60", "alone a4 50", "alone a4 50\nalone a4 50 40")]
    public void Each_further_line_adds_a_take_and_leaves_the_first_as_it_was(string name, string source, string line, string lines)
    {
        var alone = SoundRenderer.Render(Write(name, source));

        var takes = SoundRenderer.RenderTakes(Write(name, source.Replace(line, lines))).ToArray();

        Assert.Equal(2, takes.Length);
        // Compares whole files, so a further take must not change even one byte of the first.
        Assert.Equal(alone, takes[0]);
        Assert.NotEqual(alone, takes[1]);
    }

    [Fact]
    public void Limiting_turns_down_the_loud_moment_and_leaves_the_rest()
    {
        var mix = new Mix();
        // The sign changes with each sample, and 99 samples in the middle, about 2 milliseconds,
        // are three times as loud as the rest.
        mix.Add(0, [.. Enumerable.Range(0, 48000).Select(i => (i is > 24000 and < 24100 ? 0.9f : 0.3f) * (i % 2 * 2 - 1))], 1, 0);

        mix.Limit(0.4f);

        // The lower bound catches a limiter that turns the moment down much further than asked.
        Assert.InRange(mix.Peak(), 0.35f, 0.4001f);
        // A quarter of a second before the loud moment, and below as long after it, the level has
        // to be untouched.
        Assert.Equal(0.3f, Math.Abs(mix.Left[12000]), 1e-4f);
        Assert.Equal(0.3f, Math.Abs(mix.Left[36000]), 1e-4f);
    }

    [Theory]
    [InlineData("| . . 1+2 |", "| . . 1+2 | . |", 11, "bell has 3 bars, the lines before it have 2")]
    [InlineData("1+2", "h4", 11, "'h4' is no note")]
    [InlineData("D7sus", "D11", 10, "there is no chord 'D11'")]
    [InlineData("bell mf", "ball mf", 11, "there is no part 'ball'")]
    [InlineData("bell bell", "bell gong", 7, "there is no recipe 'gong'")]
    [InlineData("order A", "order A B", 8, "there is no section 'B'")]
    public void A_fault_names_file_and_line(string right, string wrong, int line, string fault)
    {
        var file = Write("bgm_x.score", Score.Replace(right, wrong));

        var exception = Assert.Throws<ContentException>(() => SoundRenderer.Render(file));

        // A message begins with file and line, and the line is that of the faulty text itself, not
        // of the section around it.
        Assert.Equal($"{file}:{line}: {fault}", exception.Message);
    }

    [Fact]
    public void A_key_may_share_the_sound_of_another()
    {
        // Write doesn't make folders, so this one has to be there first.
        Directory.CreateDirectory(Path.Combine(folder, "se"));
        var source = Write("se/se_tap.recipe", "alone a4 50\nsine ring 60");
        Write("shared.txt", "se_ok se_tap");

        var shared = Assert.Single(SoundFolder.Find(folder), sound => sound.Key == "se_ok");

        Assert.Equal(source, shared.Source);
        // The list counts as an input of the shared sound, next to the source it points to.
        Assert.Contains(Path.Combine(folder, "shared.txt"), shared.Inputs);
    }

    string Write(string name, string text)
    {
        File.WriteAllText(Path.Combine(folder, name), text);
        return Path.Combine(folder, name);
    }

    /// <summary>
    /// Takes a stereo file: the reader counts samples per side and hands them out in turn, left
    /// then right, hence twice the length.
    /// </summary>
    static Mix Decode(byte[] ogg)
    {
        using var reader = new VorbisReader(new MemoryStream(ogg));
        var samples = new float[reader.TotalSamples * 2];
        Assert.Equal(samples.Length, reader.ReadSamples(samples, 0, samples.Length));
        var mix = new Mix();
        mix.Resize(samples.Length / 2);
        for (var i = 0; i < mix.Length; i++)
        {
            mix.Left[i] = samples[2 * i];
            mix.Right[i] = samples[2 * i + 1];
        }
        return mix;
    }
}
