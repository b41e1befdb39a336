/*
 * Extends a mix by a reverb tail and adds it over the dry sound. Answer makes a noise response for
 * each channel, and Convolve adds its convolution with the dry samples through Fourier transforms,
 * block by block. The mix must be resized before its spans are taken, and the dry length is kept
 * from before that.
 */
namespace ContentBuilder.Sounds;

/// <summary>Adds the reverb of a small room: each channel is convolved with its own decaying noise.</summary>
static class Room
{
    const double Late = 0.012, Rise = 0.02;

    public static void Add(Mix mix, RoomSize size, int seed)
    {
        var gain = Math.Pow(10, size.Level / 20);
        var (left, right) = (Answer(size, gain, Dice.For(seed, 254, 0)), Answer(size, gain, Dice.For(seed, 255, 0)));
        var dry = mix.Length;
        mix.Resize(dry + left.Length);
        Convolve(mix.Left, dry, left);
        Convolve(mix.Right, dry, right);
    }

    static float[] Answer(RoomSize size, double gain, Dice dice)
    {
        var noise = new float[(int)((Late + size.Seconds) * Mix.Rate)];
        var late = (int)(Late * Mix.Rate);
        for (var i = late; i < noise.Length; i++)
        {
            var time = (double)(i - late) / Mix.Rate;
            var rise = time < Rise ? 0.5 - 0.5 * Math.Cos(Math.PI * time / Rise) : 1;
            // At time = Seconds the decay reaches 10^-3, which is -60 dB.
            noise[i] = (float)(dice.Spread() * rise * Math.Pow(10, -3 * time / size.Seconds));
        }
        new Filter(FilterKind.Low, new Curve([7000, 1200], null, true)).Apply(noise, size.Seconds);
        new Filter(FilterKind.High, new Curve([220], null, true)).Apply(noise, size.Seconds);
        // Scales the response to an energy of gain squared, measured after the filters, so neither
        // they nor the length change it.
        var scale = (float)(gain / Math.Sqrt(noise.Sum(sample => (double)sample * sample)));
        for (var i = 0; i < noise.Length; i++)
            noise[i] *= scale;
        return noise;
    }

    /// <summary>Adds the convolution to a channel, of which only the first samples are filled so far.</summary>
    static void Convolve(Span<float> side, int dry, float[] answer)
    {
        var fourier = new Fourier((int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)answer.Length * 2));
        // A block of this size and the answer convolve to exactly length samples, so nothing wraps
        // round: an answer of 3 gives a length of 8 and blocks of 6, and 6 + 3 - 1 = 8.
        var (length, piece) = (fourier.Length, fourier.Length - answer.Length + 1);
        var (answerReal, answerImaginary) = (new float[length], new float[length]);
        answer.CopyTo(answerReal, 0);
        fourier.Transform(answerReal, answerImaginary);
        // Copies the dry samples, because results are added to the same channel while later blocks
        // are still to be read.
        var input = side[..dry].ToArray();
        var (real, imaginary) = (new float[length], new float[length]);
        for (var start = 0; start < dry; start += 2 * piece)
        {
            // Both blocks are real, so one can be transformed as the imaginary part of the other.
            real.AsSpan().Clear();
            imaginary.AsSpan().Clear();
            Piece(input, start).CopyTo(real);
            Piece(input, start + piece).CopyTo(imaginary);
            fourier.Transform(real, imaginary);
            for (var i = 0; i < length; i++)
                (real[i], imaginary[i]) = ((real[i] * answerReal[i] - imaginary[i] * answerImaginary[i]) / length,
                    (real[i] * answerImaginary[i] + imaginary[i] * answerReal[i]) / length);
            // Swapping the two arrays makes the forward transform an inverse one, apart from the
            // division by length done above; real then holds the first block's result and
            // imaginary the second's.
            fourier.Transform(imaginary, real);
            AddTo(side[start..], real);
            if (start + piece < dry)
                AddTo(side[(start + piece)..], imaginary);
        }

        ReadOnlySpan<float> Piece(float[] from, int start) =>
            start >= from.Length ? [] : from.AsSpan(start, Math.Min(piece, from.Length - start));
    }

    static void AddTo(Span<float> side, ReadOnlySpan<float> samples)
    {
        for (var i = 0; i < Math.Min(side.Length, samples.Length); i++)
            side[i] += samples[i];
    }
}
