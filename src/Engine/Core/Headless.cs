namespace Engine;

/// <summary>Runs the whole engine without display, device or real time. One a process at a time.</summary>
public sealed partial class Headless : IDisposable
{
    /// <summary>Seconds of one step.</summary>
    public const double Frame = 1 / 60.0;

    readonly SynchronizationContext? before = SynchronizationContext.Current;

    Headless(int seed)
    {
        Dice.Seed(seed);
        Time.Simulated = true;
        Loop.Start();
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
        SynchronizationContext.SetSynchronizationContext(before);
    }
}
