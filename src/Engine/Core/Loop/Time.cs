namespace Engine;

public static class Time
{
    static readonly double started = DeviceClock.Seconds;

    /// <summary>Scaled seconds since the last frame, at most 0.1 before scaling.</summary>
    public static double Delta { get; private set; }

    /// <summary>Scaled seconds that the loop has played.</summary>
    public static double Now { get; private set; }

    /// <summary>
    /// Seconds since the start, whatever the loop does, the device's sleep included. Headless runs count their steps instead.
    /// </summary>
    public static double Real => Simulated ? steps : DeviceClock.Seconds - started;

    /// <summary>The device's date. In headless runs it follows the steps.</summary>
    public static DateTime UtcNow => Simulated ? SimulatedStart.AddSeconds(steps) : DateTime.UtcNow;

    public static double Scale { get; set; } = 1;

    /// <summary>Above 0 every frame plays exactly one such interval, however long it really takes.</summary>
    public static int CaptureFps { get; set; }

    public static long Frame { get; private set; }

    internal static bool Simulated { get; set; }

    internal static DateTime SimulatedStart { get; set; }

    static double steps;

    /// <summary>Whatever lasted for a moment in one run is over in the next.</summary>
    internal static void Leap() => Now += 60;

    internal static void Advance(double seconds)
    {
        steps += seconds;
        Delta = (CaptureFps > 0 ? 1.0 / CaptureFps : Math.Min(seconds, 0.1)) * Scale;
        Now += Delta;
        Frame++;
    }
}
