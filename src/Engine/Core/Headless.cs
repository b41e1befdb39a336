namespace Engine;

/// <summary>Runs the whole engine without display, device or real time. One a process at a time.</summary>
public sealed partial class Headless : IDisposable
{
    /// <summary>Seconds of one step.</summary>
    public const double Frame = 1 / 60.0;

    readonly HiddenWindow window = new();
    readonly SynchronizationContext? before = SynchronizationContext.Current;

    Headless(int seed)
    {
        Dice.Seed(seed);
        Time.Simulated = true;
        Loop.Start();
        Device.Window = window;
    }

    /// <summary>Bytes that the last step allocated on this thread.</summary>
    public long Allocated { get; private set; }

    public static Headless Start(int seed = 1) => new(seed);

    public void Step()
    {
        Loop.AwaitOutside();
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Loop.Step(Frame);
        Allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
    }

    /// <summary>Whether each step paints its picture, as a display would have it. Else only shots do.</summary>
    public bool Paints { get => window.Paints; set => window.Paints = value; }

    /// <summary>Writes the picture of this moment as a PNG file.</summary>
    public void Shot(string path) => File.WriteAllBytes(path, window.Look().ToPng());

    internal HiddenWindow Window => window;

    public void Run(double seconds)
    {
        for (var steps = (int)Math.Round(seconds / Frame); steps > 0; steps--) Step();
    }

    /// <summary>Steps until the condition holds; false when it doesn't within the simulated seconds.</summary>
    public bool Until(Func<bool> condition, double seconds = 10)
    {
        for (var steps = (int)Math.Round(seconds / Frame); steps > 0 && !condition(); steps--) Step();
        return condition();
    }

    public void Dispose()
    {
        Loop.Stop();
        Device.Window = null;
        window.Dispose();
        Gpu.Release();
        SynchronizationContext.SetSynchronizationContext(before);
    }
}
