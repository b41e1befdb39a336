using System.Diagnostics;

namespace Bench;

/// <summary>Milliseconds of one frame on both sides, and what the engine's allocates.</summary>
readonly record struct Result(string What, double Engine, double Plain, long Bytes)
{
    /// <summary>The engine may take so many times as long as plain code.</summary>
    public const double Most = 1.3;

    const int Rounds = 9;

    public double Ratio => Engine / Plain;

    /// <summary>Both sides take turns frame by frame. The medians count.</summary>
    public static Result Compare(string what, int frames, Action<int> engine, Action<int> plain)
    {
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < frames; i++)
            {
                engine(i);
                plain(i);
            }
            Thread.Sleep(200);  // the JIT's optimizing tier compiles meanwhile
        }

        double[] times = new double[frames * Rounds], plainTimes = new double[frames * Rounds];
        var bytes = new long[frames * Rounds];
        for (var i = 0; i < times.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            times[i] = Time(engine, i % frames);
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            plainTimes[i] = Time(plain, i % frames);
        }
        foreach (var side in new Array[] { times, plainTimes, bytes }) Array.Sort(side);
        return new(what, times[times.Length / 2], plainTimes[times.Length / 2], bytes[bytes.Length / 2]);
    }

    static double Time(Action<int> frame, int number)
    {
        var begun = Stopwatch.GetTimestamp();
        frame(number);
        return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
    }
}
