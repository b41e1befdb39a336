namespace Engine;

/// <summary>
/// One playing sound. The game writes its settings, the mixer's thread writes its position and end, and neither waits for the other.
/// </summary>
sealed class Voice(Samples samples, MixerGroup output, int start)
{
    /// <summary>Seconds over which music gives way.</summary>
    public const float LongFade = 0.5f;

    /// <summary>Frames over which a stopped sound fades, so that it doesn't click.</summary>
    const int ShortFade = 600;

    int frame = start;
    int fraction;
    int fade = ShortFade;
    long end = long.MaxValue;
    float gain = -1;

    long stopAt = long.MaxValue;
    volatile bool stopped;
    volatile bool loop;
    volatile float volume = 1;
    volatile bool done;

    public Samples Samples => samples;
    public string Name { get; init; } = "";

    // Written by the game
    public bool Loop { set => loop = value; }
    public float Volume { set => volume = value; }
    public MixerGroup Output { get; set; } = output;
    public long StopAt { get => Volatile.Read(ref stopAt); set => Volatile.Write(ref stopAt, value); }

    // Written by the mixer
    public int Frame => Volatile.Read(ref frame);
    public bool Done => done;
    public bool Sounds => !done && !stopped;

    public void Stop() => stopped = true;

    public void FadeOut(float seconds = LongFade)
    {
        if (!stopped) fade = (int)(seconds * Audio.Rate);
        stopped = true;
    }

    /// <summary>It plays this sound more than half a second away from a place.</summary>
    public bool IsElsewhere(Samples sound, int place) => !done && samples == sound && Math.Abs(Frame - place) > sound.Rate / 2;

    public override string ToString() => $"{Output.Path} at {20 * MathF.Log10(volume * Output.Gain):0} dB";

    /// <summary>Moves on by the frames of the output and adds the sound to it; without samples it only moves.</summary>
    public void Play(Span<float> output, int frames, long clock)
    {
        if (done) return;

        if (stopped) end = Math.Min(end, clock + fade);
        var left = Math.Min(end, StopAt) - clock;
        if (left < frames) done = true;
        var count = (int)Math.Clamp(left, 0, frames);

        if (output.IsEmpty) Skip(count);
        else if (samples.Has(Last(count))) Add(output, count, left);
    }

    /// <summary>The last frame needed for so many of the output; the sound waits where it stands until that is decoded.</summary>
    public int Last(int count) => Math.Min(frame + (int)((long)count * samples.Rate / Audio.Rate) + 3, samples.Length - 1);

    void Skip(int count)
    {
        var steps = fraction + (long)count * samples.Rate;
        fraction = (int)(steps % Audio.Rate);
        MoveTo(frame + steps / Audio.Rate);
    }

    void Add(Span<float> output, int count, long left)
    {
        var wanted = volume * Output.Gain / 32768;
        if (gain < 0) gain = wanted;
        var change = (wanted - gain) / Math.Max(count, 1);
        var loops = loop;
        var at = frame;
        Vector2 a = At(at - 1, loops), b = At(at, loops), c = At(at + 1, loops), d = At(at + 2, loops);

        for (var i = 0; i < count && at < samples.Length; i++)
        {
            gain += change;
            var value = fraction == 0 ? b : Curve(a, b, c, d, (float)fraction / Audio.Rate);
            value *= left - i < fade ? gain * (left - i) / fade : gain;
            output[i * 2] += value.X;
            output[i * 2 + 1] += value.Y;

            for (fraction += samples.Rate; fraction >= Audio.Rate; fraction -= Audio.Rate)
            {
                at++;
                if (loops && at >= samples.Length) at = 0;
                a = b;
                b = c;
                c = d;
                d = At(at + 2, loops);
            }
        }
        gain = wanted;
        MoveTo(at);
    }

    void MoveTo(long next)
    {
        if (next >= samples.Length)
        {
            if (loop && samples.Length > 0) next %= samples.Length;
            else done = true;
        }
        Volatile.Write(ref frame, (int)Math.Min(next, samples.Length));
    }

    Vector2 At(int index, bool loops)
    {
        if (loops) index = index < 0 ? index + samples.Length : index >= samples.Length ? index % samples.Length : index;
        return samples[index];
    }

    /// <summary>A smooth curve from b to c.</summary>
    static Vector2 Curve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t)
    {
        var slope = (c - a) / 2;
        var bend = a - 2.5f * b + 2 * c - d / 2;
        var twist = (d - a) / 2 + 1.5f * (b - c);
        return ((twist * t + bend) * t + slope) * t + b;
    }
}
