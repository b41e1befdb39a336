namespace Engine;

using System.Diagnostics;
using System.Runtime.InteropServices;

/// <summary>
/// A clock that nobody can set, and that goes on while the device sleeps. The stopwatch, which stands in elsewhere, does so on Windows.
/// </summary>
static partial class DeviceClock
{
    const int LinuxBootTime = 7, MacMonotonic = 6;

    static readonly int? clock = OperatingSystem.IsLinux() ? LinuxBootTime : OperatingSystem.IsMacOS() ? MacMonotonic : null;

    /// <summary>Since some moment before the program's start.</summary>
    public static double Seconds => clock is { } id && GetTime(id, out var time) == 0
        ? time.Seconds + time.Nanoseconds / 1e9
        : Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Moment time);

    readonly record struct Moment(nint Seconds, nint Nanoseconds);
}
