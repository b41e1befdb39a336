namespace Engine;

/// <summary>
/// Tracks the tasks that run on other threads ("errands"), such as server calls and decoding. Those that have completed when a frame
/// starts are delivered in that frame, in the order in which they were started.
/// </summary>
static class Errands
{
    /// <summary>Real milliseconds for which a simulated frame waits, and after which a task counts as lost.</summary>
    const int FrameWait = 5000, Lost = 120_000;

    static readonly List<Errand> running = [];
    static readonly Queue<Errand> ended = new();
    static readonly object gate = new();
    static bool interrupted;

    /// <summary>Simulates a slow line: gets a task's name, and returns the seconds by which its result is held back.</summary>
    public static Func<string, double>? Delay { get; set; }

    public static bool Any
    {
        get
        {
            lock (gate) return running.Count > 0;
        }
    }

    public static void Add(Task work, string what, Action comeBack)
    {
        var due = Delay is { } delay ? Time.Real + delay(what) : 0;
        lock (gate) running.Add(new(work, what, comeBack, Environment.TickCount64, due));
        work.ContinueWith(static done =>
        {
            // A failure goes to whoever awaits the task, and must not also turn up in a later run as an unobserved exception.
            _ = done.Exception;
            Pulse();
        }, TaskScheduler.Default);
    }

    /// <summary>Another thread needs the loop, perhaps to complete a task.</summary>
    public static void Interrupt()
    {
        lock (gate) interrupted = true;
        Pulse();
    }

    /// <summary>Waits until all have ended, which makes a simulated run the same on a fast and on a slow machine.</summary>
    /// <param name="patient">Otherwise it gives up after a while, for tests that hold an answer back.</param>
    public static void AwaitAll(bool patient)
    {
        var until = Environment.TickCount64 + (patient ? 2 * Lost : FrameWait);
        lock (gate)
        {
            while (!interrupted && running.Find(static one => !one.Work.IsCompleted) is { } oldest)
            {
                var now = Environment.TickCount64;
                if (now - oldest.Begun > Lost) throw new InvalidOperationException($"No answer came to {oldest.What}");
                if (now >= until) break;

                Monitor.Wait(gate, (int)Math.Min(until - now, FrameWait));
            }
        }
    }

    /// <summary>Decides which are delivered in this frame, before the frame can start new ones.</summary>
    public static void Collect()
    {
        lock (gate)
        {
            // This frame does what was asked of the loop.
            interrupted = false;
            running.RemoveAll(static one =>
            {
                if (!one.Work.IsCompleted || Time.Real < one.Due) return false;

                ended.Enqueue(one);
                return true;
            });
        }
    }

    public static void Deliver()
    {
        while (ended.TryDequeue(out var errand)) errand.ComeBack();
    }

    /// <summary>Tasks that complete after their run has ended are never delivered.</summary>
    public static void Clear()
    {
        lock (gate) running.Clear();
        ended.Clear();
        Delay = null;
    }

    static void Pulse()
    {
        lock (gate) Monitor.PulseAll(gate);
    }

    sealed record Errand(Task Work, string What, Action ComeBack, long Begun, double Due);
}
