namespace ContentBuilder.Sounds;

/// <summary>The fast Fourier transform of one length, a power of two.</summary>
sealed class Fourier
{
    readonly int[] order;
    readonly float[] cosines, sines;

    public int Length { get; }

    public Fourier(int length)
    {
        Length = length;
        order = new int[length];
        for (var i = 1; i < length; i++)
            order[i] = order[i >> 1] >> 1 | ((i & 1) == 0 ? 0 : length >> 1);
        cosines = [.. Enumerable.Range(0, length / 2).Select(i => (float)Math.Cos(2 * Math.PI * i / length))];
        sines = [.. Enumerable.Range(0, length / 2).Select(i => (float)Math.Sin(2 * Math.PI * i / length))];
    }

    /// <summary>Transforms in place. Swapping both arguments gives the way back, except for the factor <see cref="Length"/>.</summary>
    public void Transform(Span<float> real, Span<float> imaginary)
    {
        for (var i = 0; i < Length; i++)
            if (order[i] is var j && j > i)
            {
                (real[i], real[j]) = (real[j], real[i]);
                (imaginary[i], imaginary[j]) = (imaginary[j], imaginary[i]);
            }
        for (var half = 1; half < Length; half *= 2)
            for (var (first, step) = (0, Length / half / 2); first < Length; first += 2 * half)
            {
                var aReal = real.Slice(first, half);
                var bReal = real.Slice(first + half, half);
                var aImaginary = imaginary.Slice(first, half);
                var bImaginary = imaginary.Slice(first + half, half);
                for (var i = 0; i < aReal.Length; i++)
                {
                    var (cosine, sine) = (cosines[i * step], -sines[i * step]);
                    var turnedReal = bReal[i] * cosine - bImaginary[i] * sine;
                    var turnedImaginary = bReal[i] * sine + bImaginary[i] * cosine;
                    (aReal[i], bReal[i]) = (aReal[i] + turnedReal, aReal[i] - turnedReal);
                    (aImaginary[i], bImaginary[i]) = (aImaginary[i] + turnedImaginary, aImaginary[i] - turnedImaginary);
                }
            }
    }
}
