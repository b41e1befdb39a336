/*
 * Computes a discrete Fourier transform over separate real and imaginary arrays. The constructor
 * prepares the reordering and the twiddle factors for one length, and `Transform` only reads them.
 * It first reorders the samples, then joins blocks of doubling size, with `Cross` for the small
 * ones and `CrossWide` for those that fill whole vectors.
 */
namespace ContentBuilder.Sounds;

using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

/// <summary>The fast Fourier transform of one length, a power of two.</summary>
sealed class Fourier
{
    /// <summary>
    /// Where each sample goes: its index with the bits reversed. For length 8, index 1 goes to 4
    /// and 3 to 6, each derived from the entry of half the index.
    /// </summary>
    readonly int[] order;

    /// <summary>The twiddle factors of each stage, stored from the index of half its length.</summary>
    readonly float[] cosines, sines;

    public int Length { get; }

    public Fourier(int length)
    {
        Length = length;
        order = new int[length];
        for (var i = 1; i < length; i++)
            order[i] = order[i >> 1] >> 1 | ((i & 1) == 0 ? 0 : length >> 1);
        (cosines, sines) = (new float[length], new float[length]);
        // Stages with halves of 1, 2 and 4 fill the indices 1, 2 to 3 and 4 to 7, so all share one
        // array without overlap; index 0 stays unused.
        for (var half = 1; half < length; half *= 2)
            for (var i = 0; i < half; i++)
                (sines[half + i], cosines[half + i]) = ((float, float))Math.SinCos(-Math.PI * i / half);
    }

    /// <summary>
    /// Transforms in place. Swapping both arguments gives the inverse transform, except for the factor <see cref="Length"/>.
    /// </summary>
    public void Transform(Span<float> real, Span<float> imaginary)
    {
        // Only `j > i` swaps, since the reversal is its own inverse and a second swap would undo
        // the first.
        for (var i = 0; i < Length; i++)
            if (order[i] is var j && j > i)
            {
                (real[i], real[j]) = (real[j], real[i]);
                (imaginary[i], imaginary[j]) = (imaginary[j], imaginary[i]);
            }
        // Each stage needs the finished results of the one before, so the sizes must grow in this
        // order.
        for (var half = 1; half < Length; half *= 2)
            for (var first = 0; first < Length; first += 2 * half)
                if (half < Vector256<float>.Count)
                    Cross(real.Slice(first, 2 * half), imaginary.Slice(first, 2 * half), half);
                else
                    CrossWide(real.Slice(first, 2 * half), imaginary.Slice(first, 2 * half), half);
    }

    /// <summary>
    /// `j` starts at `half`, so it serves both as the place in the block's second half and as the
    /// index of the twiddle factor.
    /// </summary>
    void Cross(Span<float> real, Span<float> imaginary, int half)
    {
        for (var (i, j) = (0, half); i < half; i++, j++)
        {
            var turnedReal = real[j] * cosines[j] - imaginary[j] * sines[j];
            var turnedImaginary = real[j] * sines[j] + imaginary[j] * cosines[j];
            (real[i], real[j]) = (real[i] + turnedReal, real[i] - turnedReal);
            (imaginary[i], imaginary[j]) = (imaginary[i] + turnedImaginary, imaginary[i] - turnedImaginary);
        }
    }

    /// <summary>The same, eight at a time.</summary>
    void CrossWide(Span<float> real, Span<float> imaginary, int half)
    {
        // Here `half` is a power of two and at least the vector's size, so the casts leave no
        // samples over.
        var cosine = Wide(cosines.AsSpan(half, half));
        var sine = Wide(sines.AsSpan(half, half));
        var aReal = Wide(real[..half]);
        var bReal = Wide(real[half..]);
        var aImaginary = Wide(imaginary[..half]);
        var bImaginary = Wide(imaginary[half..]);
        for (var i = 0; i < aReal.Length; i++)
        {
            var turnedReal = bReal[i] * cosine[i] - bImaginary[i] * sine[i];
            var turnedImaginary = bReal[i] * sine[i] + bImaginary[i] * cosine[i];
            (aReal[i], bReal[i]) = (aReal[i] + turnedReal, aReal[i] - turnedReal);
            (aImaginary[i], bImaginary[i]) = (aImaginary[i] + turnedImaginary, aImaginary[i] - turnedImaginary);
        }

        static Span<Vector256<float>> Wide(Span<float> values) => MemoryMarshal.Cast<float, Vector256<float>>(values);
    }
}
