/*
 * Plays generated tones through AudioSource and the mixer and compares the output sample by sample
 * with what the decoder gives for the same file. Hear pulls blocks from Engine.Audio.Mix and so
 * moves playback on by an exact number of samples, while phone.Run lets time pass without looking
 * at the output. Gain, HasDevice and the mixer's volumes are static and outlive a test, so whoever
 * changes them must put them back.
 */
namespace Engine.Tests.Audio;

public sealed class AudioTests : IDisposable
{
    const int Rate = 48000;
    /// <summary>
    /// About 0.00003, the tolerance for comparisons with Ogg.Read. The decoded file is the
    /// yardstick rather than the generated tone, because Vorbis is lossy.
    /// </summary>
    const float Grain = 1 / 32768f;

    readonly Headless phone = Headless.Start();
    /// <summary>
    /// Initialisers run from top to bottom, so the phone has started before the first node is made.
    /// </summary>
    readonly AudioSource source = new Node("speaker").Add<AudioSource>();

    /// <summary>The program's own bundle raises it, which another test may have opened.</summary>
    public AudioTests() => global::Engine.Audio.Gain = 1;

    public void Dispose()
    {
        // Volumes are in decibels, so 0 leaves the sound unchanged for the next test.
        foreach (var knob in new[] { "MasterVolume", "BgmVolume" }) Mixer.Set(knob, 0);
        phone.Dispose();
    }

    /// <summary>
    /// The short file goes round eight times: 2.5 s are 120,000 samples, a round has 14,400, and
    /// the source must stand at 4,800. The long one passes its end twice and stops 48,000 samples
    /// in.
    /// </summary>
    [Theory]
    [InlineData(0.3, 2.5)]
    [InlineData(21, 43)]
    public void A_loop_has_no_seam(double length, double played)
    {
        var file = Ogg.Write(Ogg.Rising(length));
        var sound = Ogg.Read(file);
        source.Clip = AudioClip.Decode(file);
        source.Loop = true;
        source.Play();

        var heard = Hear(played);

        for (var i = 0; i < heard.Length; i++) Assert.Equal(sound[i % sound.Length], heard[i], Grain);
        Assert.Equal(heard.Length % sound.Length, source.Sample);
    }

    /// <summary>
    /// Starting at 10 s with a stop 10 s ahead, a pass hears 0.5 s, runs 9 s and hears 1 s more.
    /// That last second begins at 19.5 s, so sound must turn to silence exactly at its middle. Two
    /// passes of 10.5 s give the 21 s on the clock, and the second shows that going back works.
    /// </summary>
    [Fact]
    public void A_section_from_10_to_20_seconds_keeps_to_the_clock()
    {
        var file = Ogg.Write(Ogg.Rising(21));
        var sound = Ogg.Read(file);
        source.Clip = AudioClip.Decode(file);

        for (var pass = 0; pass < 2; pass++)
        {
            source.Time = 10;
            source.Play();
            source.StopAt(Engine.Audio.Clock + 10);
            var begin = Hear(0.5);
            for (var i = 0; i < begin.Length; i++) Assert.Equal(sound[10 * Rate + i], begin[i], Grain);

            phone.Run(9);
            Assert.Equal(19.5f, source.Time, 0.001f);

            var end = Hear(1);
            Assert.Equal(sound[19 * Rate + Rate / 2 + 20000], end[20000], Grain);
            Assert.NotEqual(0, end[Rate / 2 - 10]);
            Assert.All(end[(Rate / 2)..], value => Assert.Equal(0, value));
            Assert.False(source.Playing);
            Assert.Equal(0, source.Time);
        }
        Assert.Equal(21, Engine.Audio.Clock, 0.001);

        // With nothing playing for 11 s, the clip must have let go of the late samples it decoded.
        phone.Run(11);
        Assert.False(source.Clip!.NextTake().Has(19 * Rate));
    }

    /// <summary>
    /// After decoding at 20 s, the samples at 4 s and 16 s are held but those at 10 s are not.
    /// Memory thus stays bounded however long the piece is.
    /// </summary>
    [Fact]
    public void Music_keeps_only_its_beginning_and_what_was_decoded_last()
    {
        var samples = AudioClip.Decode(Ogg.Write(Ogg.Rising(21)))!.NextTake();

        samples.Decode(20 * Rate);

        Assert.True(samples.Has(4 * Rate));
        Assert.False(samples.Has(10 * Rate));
        Assert.True(samples.Has(16 * Rate));
    }

    [Theory]
    [InlineData(8)]
    [InlineData(5)]
    public void Two_places_of_a_long_piece_sound_at_once(int place)
    {
        // At loudness 0.3 the two together reach about 0.6, which stays below the ceiling of 1;
        // otherwise their plain sum could not be expected.
        var file = Ogg.Write(Ogg.Rising(21, loudness: 0.3f));
        var sound = Ogg.Read(file);
        var other = new Node("speaker").Add<AudioSource>();
        source.Clip = other.Clip = AudioClip.Decode(file);
        source.Time = 18;
        source.Play();
        Hear(0.1);
        other.Time = place;
        other.Play();

        var heard = Hear(1);

        // The first source is 0.1 s ahead when the second starts, hence Rate / 10. Each sound
        // brings its own rounding, hence twice the tolerance.
        for (var i = 0; i < heard.Length; i++) Assert.Equal(sound[18 * Rate + Rate / 10 + i] + sound[place * Rate + i], heard[i], 2 * Grain);
    }

    [Fact]
    public void With_a_device_music_goes_on_beyond_its_kept_beginning()
    {
        Engine.Audio.HasDevice = true;
        try
        {
            source.Clip = AudioClip.Decode(Ogg.Write(Ogg.Rising(21)));
            PlayOn(from: 5.4f);
            PlayOn(from: 4);
        }
        finally
        {
            Engine.Audio.HasDevice = false;
        }

        void PlayOn(float from)
        {
            source.Time = from;
            source.Play();
            // Polls in real time, since with a device a block need not move the source on. From
            // 5.4 s it must reach 8.4 s, and from 4 s it must reach 7 s.
            Assert.True(SpinWait.SpinUntil(() => IsAt(from + 3), TimeSpan.FromSeconds(20)), $"It stays at {source.Time} s");
            source.Stop();
        }

        bool IsAt(float time)
        {
            Engine.Audio.Step(0);
            Hear(0.02);
            return source.Time >= time;
        }
    }

    [Fact]
    public void With_a_device_music_goes_on_at_once_while_its_last_notes_fade()
    {
        var other = new Node("speaker").Add<AudioSource>();
        source.Clip = other.Clip = AudioClip.Decode(Ogg.Write(Ogg.Rising(21)));
        source.Time = 18;
        source.Play();
        Hear(0.5);
        // Switched on only now, so that the first half second is decoded as without a device. The
        // second source then starts at 18.5 s and must stand at 18.6 s after 0.1 s, with no time
        // lost waiting.
        Engine.Audio.HasDevice = true;
        try
        {
            other.Time = source.Time;
            source.FadeOut();
            other.Play();
            Hear(0.1);

            Assert.Equal(18.6f, other.Time, 0.01f);
        }
        finally
        {
            Engine.Audio.HasDevice = false;
        }
    }

    [Fact]
    public void A_clip_of_another_rate_keeps_pitch_and_length()
    {
        const int other = 44100;
        source.Clip = AudioClip.Decode(Ogg.Write(Ogg.Rising(1, other), other));
        source.Play();

        var heard = Hear(1.1);
        var wanted = Ogg.Rising(1);

        // The yardstick is the same tone generated at 48,000, so a wrong pitch would drift away
        // from it. The last 100 samples before the end are left out.
        for (var i = 0; i < Rate - 100; i++) Assert.Equal(wanted[i], heard[i], 0.03f);
        Assert.All(heard[(Rate + 10)..], value => Assert.Equal(0, value));
        Assert.False(source.Playing);
    }

    [Fact]
    public void Groups_scale_what_plays_through_them()
    {
        source.Output = Mixer.Add("Master/Bgm");
        source.Clip = AudioClip.Decode(Ogg.Write(Enumerable.Repeat(0.5f, Rate).ToArray()));
        source.Loop = true;
        source.Play();
        var full = Settled();

        // -20 dB is a tenth, and two groups in a row multiply to a hundredth. At -80 the result
        // must be exactly 0, not merely a very small number.
        Mixer.Set("BgmVolume", -20);
        Assert.Equal(full / 10, Settled(), 0.001f);
        Mixer.Set("MasterVolume", -20);
        Assert.Equal(full / 100, Settled(), 0.001f);
        Mixer.Set("BgmVolume", -80);
        Assert.Equal(0, Settled());

        // The last sample of 0.2 s is taken so that a gliding volume has arrived. The clip is
        // constant, so its place in the loop does not matter.
        float Settled() => Hear(0.2)[^1];
    }

    [Fact]
    public void Many_loud_sounds_stay_below_the_ceiling_and_cost_no_memory()
    {
        var clip = AudioClip.Decode(Ogg.Write(Ogg.Rising(1, loudness: 0.9f)));
        for (var i = 0; i < 12; i++)
        {
            var other = new Node("speaker").Add<AudioSource>();
            other.Clip = clip;
            other.Loop = true;
            other.Play();
        }
        var block = new float[2048];
        // One block is mixed before measuring, so that one-time costs of the first call do not
        // count.
        Engine.Audio.Mix(block);

        var garbage = long.MaxValue;  // the runtime itself adds a little now and then
        for (var i = 0; i < 50; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Engine.Audio.Mix(block);
            garbage = Math.Min(garbage, GC.GetAllocatedBytesForCurrentThread() - before);
            foreach (var value in block) if (Math.Abs(value) > 1) Assert.Fail($"{value} would crackle");
        }

        Assert.Equal(0, garbage);
    }

    [Fact]
    public void A_sound_ends_with_its_clip_and_with_its_node()
    {
        var file = Ogg.Write(Ogg.Rising(1));
        source.Clip = AudioClip.Decode(file);
        source.Play();
        Hear(0.1);
        source.Clip!.Destroy();
        Assert.False(source.Playing);
        // Playing turns false at once, but a destroyed clip still sounds 0.3 s later and is silent
        // after 0.6 s, well before its own end at 1 s. An inactive node, below, must be silent
        // within 0.1 s.
        Assert.NotEqual(0, Hear(0.3)[^1]);
        Assert.Equal(0, Hear(0.3)[^1]);

        source.Clip = AudioClip.Decode(file);
        source.Play();
        source.Node.Active = false;
        Assert.False(source.Playing);
        Assert.Equal(0, Hear(0.1)[^1]);
    }

    [Fact]
    public void An_unloaded_clip_plays_again()
    {
        var file = Ogg.Write(Ogg.Rising(1));
        var clip = source.Clip = AudioClip.Decode(file)!;
        clip.Unload();
        Assert.False(clip.Loaded);

        source.Play();

        Assert.True(clip.Loaded);
        Assert.Equal(Ogg.Read(file)[999], Hear(0.1)[999], Grain);
    }

    /// <summary>
    /// The file is cut to its first 0, 100 or 4,000 bytes; Decode must answer null instead of
    /// throwing.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    [InlineData(4000)]
    public void A_damaged_file_gives_no_clip(int length) => Assert.Null(AudioClip.Decode(Ogg.Write(Ogg.Rising(1))[..length]));

    /// <summary>What the left loudspeaker would play, asked for in uneven pieces.</summary>
    static float[] Hear(double seconds)
    {
        var heard = new float[(int)Math.Round(seconds * Rate)];
        // The next piece is always between 1 and 1,000 samples (333, 332, 325, 276 and so on), so
        // the loop moves on and block borders fall in odd places. The position advances by the old
        // piece before the new one is worked out.
        for (int at = 0, piece = 333; at < heard.Length; at += piece, piece = piece * 7 % 1000 + 1)
        {
            piece = Math.Min(piece, heard.Length - at);
            var block = new float[piece * 2];
            Engine.Audio.Mix(block);
            // Blocks hold left and right in turn, so every second value is the left one.
            for (var i = 0; i < piece; i++) heard[at + i] = block[i * 2];
        }
        return heard;
    }
}
