namespace Engine;

using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

/// <summary>The one thread of the game. A frame runs its steps in a fixed order.</summary>
public static class Loop
{
    static readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();
    static LoopContext context = new();
    static readonly LoopFrames frames = new();
    static Thread? thread;
    static int run;
    static bool started, ending;

    /// <summary>Raised for every failure of a task that nobody awaits.</summary>
    public static event Action<Exception>? Failed;

    public static int Fps { get; set; } = 60;

    /// <summary>False while the program ends, when every flow is cancelled.</summary>
    public static bool IsRunning => !ending;

    [field: ThreadStatic]
    internal static bool OnlyLogsFailures { get; set; }

    /// <summary>Counts the starts of the engine within this process.</summary>
    internal static int Run => run;

    /// <summary>Goes by the thread, not the context: a test runner wraps the loop's context in one of its own.</summary>
    internal static bool IsHere => Thread.CurrentThread == thread;

    /// <summary>Runs an action at the start of the next frame. Callable from any thread.</summary>
    public static void Post(Action action) => Post(static state => ((Action)state!)(), action);

    internal static void Post(SendOrPostCallback call, object? state)
    {
        posted.Enqueue((call, state));
        if (!IsHere) Errands.Interrupt();
    }

    /// <summary>Runs work on another thread; the awaiting code resumes on the loop.</summary>
    public static Task<T> Background<T>(Func<T> work, [CallerMemberName] string what = "") => Outside(Task.Run(work), what);

    public static Task Background(Action work, [CallerMemberName] string what = "") => Outside(Task.Run(work), what);

    /// <summary>
    /// Delivers the result of work that runs elsewhere, such as a server call, at the start of a later frame.
    /// In simulated time that is always the next frame. Callers on other threads get the original task.
    /// </summary>
    public static Task<T> Outside<T>(Task<T> work, [CallerMemberName] string what = "")
    {
        var back = new TaskCompletionSource<T>();
        Errands.Add(work, what, () => back.SetFromTask(work));
        return IsHere ? back.Task : work;
    }

    public static Task Outside(Task work, [CallerMemberName] string what = "")
    {
        var back = new TaskCompletionSource();
        Errands.Add(work, what, () => back.SetFromTask(work));
        return IsHere ? back.Task : work;
    }

    internal static void Start()
    {
        SynchronizationContext.SetSynchronizationContext(context);
        thread = Thread.CurrentThread;
        if (started) return;

        started = true;
        ObservableSystem.DefaultFrameProvider = frames;
        ObservableSystem.DefaultTimeProvider = LoopTime.Provider;
        ObservableSystem.RegisterUnhandledExceptionHandler(Report);
        TaskScheduler.UnobservedTaskException += static (_, args) =>
        {
            args.SetObserved();
            foreach (var failure in args.Exception.InnerExceptions) Post(() => Report(failure));
        };
    }

    /// <summary>Destroys everything, so that the next run starts afresh.</summary>
    internal static void Stop()
    {
        ending = true;
        Device.End();
        Audio.Reset();
        Scenes.Clear();
        ending = false;
        Pending.Clear();
        Layout.Clear();
        Tween.Clear();
        Touches.Clear();
        context = new();
        thread = null;
        posted.Clear();
        frames.Clear();
        Errands.Clear();
        Bundle.ForgetArriving();
        run++;
        Failed = null;
        Time.Scale = 1;
        Time.Leap();
    }

    internal static void Report(Exception failure)
    {
        // Shutting down cancels the tasks of all that is destroyed, which is no failure.
        if (ending && failure is OperationCanceledException) return;

        if (OnlyLogsFailures || Failed is not { } listeners)
        {
            Log.Error($"Nobody awaited: {failure}");
            return;
        }

        try
        {
            listeners(failure);
        }
        catch (Exception second)
        {
            Log.Error($"A listener of Loop.Failed failed: {second}\nwhile it heard of: {failure}");
        }
    }

    internal static void Step(double seconds)
    {
        Errands.Collect();
        Time.Advance(seconds);
        Audio.Step(seconds);
        Notifications.Step();
        Touches.Step();
        Errands.Deliver();
        RunPosted();
        Pending.Step();
        Tween.Step();
        Hooks.Update();
        frames.Step();
        Tween.StepNew();
        Animator.StepAll();
        Timeline.StepAll();
        Layout.Step();
        Hooks.Late();
        Layout.Step();
        Painting.Frame();
    }

    static void RunPosted()
    {
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var item); left--)
            try
            {
                item.Call(item.State);
            }
            catch (Exception failure)
            {
                Report(failure);
            }
    }

    sealed class LoopContext : SynchronizationContext
    {
        /// <summary>Continuations posted after their run has ended are dropped.</summary>
        public override void Post(SendOrPostCallback call, object? state)
        {
            if (this == context) Loop.Post(call, state);
        }

        public override void Send(SendOrPostCallback call, object? state)
        {
            if (IsHere) call(state);
            else throw new NotSupportedException("Nothing waits for the loop from another thread; post instead");
        }

        public override SynchronizationContext CreateCopy() => this;
    }
}
