namespace Engine;

/// <summary>
/// The audio system. With a device, its thread mixes and advances the clock; without one the clock follows the loop's steps.
/// </summary>
public static class Audio
{
    internal const int Rate = 48000;

    /// <summary>Seconds of a playing sound that are decoded before they are needed.</summary>
    const int Ahead = 3;

    /// <summary>Seconds for which music stays decoded after its end, since sections start again and pauses end.</summary>
    const int KeepDecodedFor = 10;

    const float Ceiling = 0.8f;

    /// <summary>How much of what it was turned down by comes back with each frame: most of it within a quarter of a second.</summary>
    const float Recovery = 1f / (0.1f * Rate);

    static readonly Queue<(Samples Samples, double Until)> resting = [];
    static Voice[] voices = [];
    static long frames;
    static double steps;
    static float limit = 1;

    /// <summary>Seconds played since the start.</summary>
    public static double Clock => (double)Volatile.Read(ref frames) / Rate;

    internal static bool HasDevice { get; set; }

    /// <summary>What the whole mix is multiplied by. Sounds leave room for each other, and few play at once.</summary>
    internal static float Gain { get; set; } = 1;

    /// <summary>Gets a line of text for each sound that begins or ends.</summary>
    internal static Action<string>? Heard { get; set; }

    internal static Voice Play(AudioClip clip, MixerGroup? output, int frame, bool loop, float volume)
    {
        var samples = clip.NextTake();

        // Only one stretch of a long sound stays decoded, and an earlier voice may still fade out there. Music that goes on from the same
        // place shares it: a copy is decoded from the beginning, which would leave a gap.
        if (!samples.Keeps && Array.Exists(voices, other => other.IsElsewhere(samples, frame))) samples = samples.Copy();

        var voice = new Voice(samples, output ?? Mixer.Master, frame) { Name = clip.Name, Loop = loop, Volume = volume };
        Heard?.Invoke($"{clip.Name} from {(float)frame / samples.Rate:0.0} s{(loop ? " in a loop" : "")} in {voice}");
        if (HasDevice) DecodeAhead(voice);
        Volatile.Write(ref voices, [.. voices, voice]);
        return voice;
    }

    internal static long FrameAt(double clock) => (long)Math.Round(clock * Rate);

    /// <summary>Once a frame, on the loop: decodes ahead and forgets what has ended.</summary>
    internal static void Step(double seconds)
    {
        if (!HasDevice)
        {
            steps += seconds * Rate;
            var whole = (int)Math.Round(steps);
            steps -= whole;
            Move([], whole);
        }

        var ended = false;
        foreach (var voice in voices)
        {
            if (voice.Done) ended = true;
            else if (HasDevice) DecodeAhead(voice);
        }
        if (ended) ForgetEnded();
        while (resting.TryPeek(out var first) && first.Until <= Clock) Free(resting.Dequeue().Samples);
    }

    /// <summary>Fills the output with the next samples, interleaved left and right.</summary>
    internal static void Mix(Span<float> output)
    {
        output.Clear();
        if (!HasDevice)
        {
            foreach (var voice in voices) voice.Samples.Decode(voice.Last(output.Length / 2));
        }
        Move(output, output.Length / 2);

        Limit(output);
    }

    /// <summary>Frees a clip's samples. What still plays them fades out first.</summary>
    internal static void Unload(Samples samples)
    {
        var playing = Array.FindAll(voices, voice => voice.Samples.IsSameAs(samples));
        foreach (var voice in playing) voice.FadeOut();
        if (playing.Length == 0) samples.Free();
        else resting.Enqueue((samples, Clock + KeepDecodedFor));
    }

    /// <summary>Ends all sounds, so that the next run begins anew.</summary>
    internal static void Reset()
    {
        resting.Clear();
        Volatile.Write(ref voices, []);
        Volatile.Write(ref frames, 0);
        (steps, limit) = (0, 1);
    }

    static void Move(Span<float> output, int count)
    {
        var clock = frames;
        foreach (var voice in Volatile.Read(ref voices)) voice.Play(output, count, clock);
        Volatile.Write(ref frames, clock + count);
    }

    /// <summary>
    /// Turns both sides down together when they come near full scale, and back up slowly. Only the first wave is bent, which nobody hears.
    /// </summary>
    static void Limit(Span<float> output)
    {
        const float room = 1 - Ceiling;
        for (var i = 0; i < output.Length; i += 2)
        {
            var (left, right) = (output[i] * Gain, output[i + 1] * Gain);
            limit += (1 - limit) * Recovery;
            if (Math.Max(Math.Abs(left), Math.Abs(right)) is var peak && peak > Ceiling)
                limit = Math.Min(limit, (Ceiling + room * MathF.Tanh((peak - Ceiling) / room)) / peak);
            (output[i], output[i + 1]) = (left * limit, right * limit);
        }
    }

    static void DecodeAhead(Voice voice) => voice.Samples.DecodeLater(voice.Frame, Ahead * voice.Samples.Rate);

    static void Free(Samples samples)
    {
        if (!Array.Exists(voices, voice => voice.Samples == samples)) samples.Free();
    }

    static void ForgetEnded()
    {
        foreach (var voice in voices)
        {
            if (voice.Done) Heard?.Invoke($"{voice.Name} ends in {voice}");
            if (voice is { Done: true, Samples.Keeps: false }) resting.Enqueue((voice.Samples, Clock + KeepDecodedFor));
        }
        Volatile.Write(ref voices, Array.FindAll(voices, voice => !voice.Done));
    }
}
