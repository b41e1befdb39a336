/*
 * Averages the frame rate over short windows; Update has to be called once a frame.
 */
namespace Corvel.Develop;

/// <summary>Frames a second, counted anew every half second.</summary>
public sealed class FrameCount : IContent<string>
{
    const double Interval = 0.5;

    double prev, fps;
    int frame;

    public string GetValue() => $"{Math.Round(fps):00}/{Loop.Fps} fps";

    public void Update()
    {
        frame++;
        var passed = Time.Real - prev;
        if (passed < Interval) return;

        // Divides by the time really passed: 30 frames in 0.5 s give 60.
        fps = frame / passed;
        frame = 0;
        prev = Time.Real;
    }
}
