/*
 * Holds a stereo buffer on which tones are summed and which is then filtered, folded, faded and
 * levelled in place. Both arrays have one size and may be longer than Length; what lies beyond
 * Length is zero, and Resize keeps it so because later growth exposes it as silence. Growth can
 * replace the arrays, so spans from Left and Right must be taken anew after it.
 */
namespace ContentBuilder.Sounds;

using System.Runtime.Intrinsics;

/// <summary>A stereo buffer that grows with what is added.</summary>
sealed class Mix
{
    public const int Rate = 48000;

    float[] left = [], right = [];

    public int Length { get; private set; }
    public Span<float> Left => left.AsSpan(0, Length);
    public Span<float> Right => right.AsSpan(0, Length);

    public void Resize(int length)
    {
        if (length > left.Length)
        {
            Array.Resize(ref left, Math.Max(length, left.Length * 3 / 2));
            Array.Resize(ref right, left.Length);
        }
        // Clears what is cut off, or a later growth would bring it back as sound.
        if (length < Length)
        {
            left.AsSpan(length, Length - length).Clear();
            right.AsSpan(length, Length - length).Clear();
        }
        Length = length;
    }

    /// <summary>Adds samples from a position on, with equal-power panning from -100 to 100.</summary>
    public void Add(int start, ReadOnlySpan<float> samples, double gain, double pan)
    {
        Resize(Math.Max(Length, start + samples.Length));
        // Turns pan into an angle from 0 to a quarter circle: in the middle both factors are 1, at
        // 100 left gets 0 and right 1.41.
        var angle = (Math.Clamp(pan, -100, 100) / 100 + 1) * Math.PI / 4;
        Add(left.AsSpan(start), samples, (float)(gain * Math.Sqrt(2) * Math.Cos(angle)));
        Add(right.AsSpan(start), samples, (float)(gain * Math.Sqrt(2) * Math.Sin(angle)));
    }

    public void Add(Mix other)
    {
        Resize(Math.Max(Length, other.Length));
        Add(left, other.Left, 1);
        Add(right, other.Right, 1);
    }

    public void Scale(double gain)
    {
        foreach (ref var sample in Left)
            sample *= (float)gain;
        foreach (ref var sample in Right)
            sample *= (float)gain;
    }

    /// <summary>Raises what lies above a frequency, by a slope as gentle as a filter can have.</summary>
    public void Brighten(double decibels, double from)
    {
        var (extra, share) = ((float)(Math.Pow(10, decibels / 20) - 1), (float)(1 - Math.Exp(-2 * Math.PI * from / Rate)));
        Brighten(Left);
        Brighten(Right);

        void Brighten(Span<float> side)
        {
            var low = 0f;
            foreach (ref var sample in side)
            {
                // low is a one-pole low-pass, so sample - low is what lies above the frequency; 9
                // dB adds 10^(9/20) - 1 = 1.82 times that.
                low += share * (sample - low);
                sample += extra * (sample - low);
            }
        }
    }

    /// <summary>Turns the loudest moments down to a peak, gently enough that nobody hears it. The end goes on in the beginning.</summary>
    public void Limit(float peak)
    {
        const int piece = Rate / 100;
        var count = (Length + piece - 1) / piece;
        var gains = new float[count];
        for (var i = 0; i < count; i++)
            gains[i] = Math.Min(1, peak / (Math.Max(Peak(Piece(Left, i)), Peak(Piece(Right, i))) + 1e-9f));
        // The least of five pieces, then the mean of three, leaves smooth[i] and smooth[i + 1]
        // both at or below gains[i], so the line drawn between them can't let piece i over the
        // peak. Indexes wrap for the loop.
        var least = Around(gains, 2, near => near.Min());
        var smooth = Around(least, 1, near => near.Average());
        for (var i = 0; i < Length; i++)
        {
            var (place, part) = (i / piece, (float)(i % piece) / piece);
            var gain = smooth[place] + (smooth[(place + 1) % count] - smooth[place]) * part;
            left[i] *= gain;
            right[i] *= gain;
        }

        static Span<float> Piece(Span<float> side, int i) => side.Slice(i * piece, Math.Min(piece, side.Length - i * piece));

        float[] Around(float[] values, int reach, Func<IEnumerable<float>, float> choose) =>
            [.. Enumerable.Range(0, count).Select(i =>
                choose(Enumerable.Range(i - reach, 2 * reach + 1).Select(at => values[(at + count) % count])))];
    }

    /// <summary>Cuts to a loop's length; the tail beyond it wraps round to the start.</summary>
    public void Fold(int length)
    {
        // With a length of 100, sample 250 lands on 50, so a tail longer than the loop wraps
        // repeatedly. The length must be above zero.
        for (var i = length; i < Length; i++)
        {
            left[i % length] += left[i];
            right[i % length] += right[i];
        }
        Resize(length);
    }

    public void Fade(int first, int last)
    {
        foreach (var side in new[] { left, right })
        {
            for (var i = 0; i < Math.Min(first, Length); i++)
                side[i] *= Half(i, first);
            for (var i = 0; i < Math.Min(last, Length); i++)
                side[Length - 1 - i] *= Half(i, last);
        }

        // Goes from 0 at the outermost sample towards 1; a count of 0 never gets here, since the
        // loops don't run.
        static float Half(int i, int count) => (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / count));
    }

    public float Peak() => Math.Max(Peak(Left), Peak(Right));

    static float Peak(ReadOnlySpan<float> side)
    {
        var peak = 0f;
        foreach (var sample in side)
            peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }

    /// <summary>
    /// The target must be at least as long as the samples. Of 18 samples, two vectors of eight take
    /// 16 and the last loop takes two.
    /// </summary>
    static void Add(Span<float> to, ReadOnlySpan<float> samples, float gain)
    {
        var (wide, i) = (Vector256<float>.Count, 0);
        for (; i <= samples.Length - wide; i += wide)
            (Vector256.Create<float>(to[i..]) + Vector256.Create(samples[i..]) * gain).CopyTo(to[i..]);
        for (; i < samples.Length; i++)
            to[i] += samples[i] * gain;
    }
}
