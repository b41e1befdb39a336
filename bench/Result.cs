using System.Diagnostics;

namespace Bench;

/// <summary>Milliseconds of one frame on both sides, and what the engine's allocates.</summary>
readonly record struct Result(string What, double Engine, double Plain, long Bytes)
{
    /// <summary>The engine may take so many times as long as plain code.</summary>
    public const double Most = 1.3;

    const int Rounds = 9;

    public double Ratio => Engine / Plain;

    /// <summary>Takes the quietest round of each side; a round's time is its median frame.</summary>
    public static Result Compare(string what, int frames, Action<int> engine, Action<int> plain)
    {
        double best = double.MaxValue, bestPlain = double.MaxValue;
        long bytes = 0;
        for (var round = 0; round < Rounds; round++)
        {
            var (time, allocated) = Median(frames, engine);
            (best, bytes) = (Math.Min(best, time), allocated);
            bestPlain = Math.Min(bestPlain, Median(frames, plain).Time);
        }
        return new(what, best, bestPlain, bytes);
    }

    static (double Time, long Bytes) Median(int frames, Action<int> frame)
    {
        var times = new double[frames];
        var bytes = new long[frames];
        for (var i = 0; i < frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var begun = Stopwatch.GetTimestamp();
            frame(i);
            times[i] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(times);
        Array.Sort(bytes);
        return (times[frames / 2], bytes[frames / 2]);
    }
}
