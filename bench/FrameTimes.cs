/*
 * Measures a run of frames and prints one table row for it. Print calls the given action and steps
 * the phone on the calling thread, since ThreadTime and the allocation count see that thread
 * alone, while the GC pauses are those of the whole process. PrintHeading comes first.
 */
using System.Runtime;
using System.Runtime.InteropServices;
using Engine;

namespace Bench;

/// <summary>Frames in the main thread's processor time, which a busy machine changes less than the clock's. Needs Linux.</summary>
static class FrameTimes
{
    /// <summary>
    /// The column widths must match those of the row in Print.
    /// </summary>
    public static void PrintHeading() =>
        Console.WriteLine($"{"ms",-24}{"worst",8}{"second",8}{"median",8}{"GC",8}{"methods compiled",18}{"kB",8}");

    /// <param name="act">Counts towards the first frame, or towards each.</param>
    public static void Print(Headless phone, string what, Action act, bool eachFrame = false, int frames = 40)
    {
        var methods = JitInfo.GetCompiledMethodCount(currentThread: true);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var paused = GC.GetTotalPauseDuration();
        var times = new double[frames];
        for (var frame = 0; frame < frames; frame++)
        {
            var begun = ThreadTime();
            if (frame == 0 || eachFrame) act();
            phone.Step();
            times[frame] = ThreadTime() - begun;
        }
        methods = JitInfo.GetCompiledMethodCount(currentThread: true) - methods;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        paused = GC.GetTotalPauseDuration() - paused;
        // Ascending, so the worst frame is last, the second worst before it, and the median of 40
        // frames at index 20. It takes at least two frames.
        Array.Sort(times);
        Console.WriteLine(
            $"{what,-24}{times[^1],8:0}{times[^2],8:0}{times[frames / 2],8:0.0}{paused.TotalMilliseconds,8:0}{methods,18}{bytes / 1000,8}");
    }

    /// <summary>In milliseconds.</summary>
    public static double ThreadTime()
    {
        // Linux's number for the processor time of the calling thread.
        const int ThreadClock = 3;
        // Stands for a timespec of two 64-bit fields, seconds and then nanoseconds: 2 and
        // 500,000,000 give 2,500 ms.
        var time = new long[2];
        if (clock_gettime(ThreadClock, time) != 0) throw new PlatformNotSupportedException("There is no clock of a thread's time");
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] time);
}
