namespace Engine;

using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

/// <summary>The one thread of the game. A frame runs its steps in a fixed order.</summary>
public static class Loop
{
    static readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();
    static LoopContext context = new();
    static readonly LoopFrames frames = new(), lateFrames = new();
    static Thread? thread;
    static int run;
    static bool started, ending;

    /// <summary>Hears every failure of a task that nobody awaits.</summary>
    public static event Action<Exception>? Failed;

    public static int Fps { get; set; } = 60;

    /// <summary>Serves streams after the pose of a frame is known.</summary>
    public static FrameProvider LateFrames => lateFrames;

    /// <summary>False while the program ends, when every flow is cancelled.</summary>
    public static bool IsRunning => !ending;

    [field: ThreadStatic]
    internal static bool OnlyLogsFailures { get; set; }

    /// <summary>Counts the starts of the engine within this process.</summary>
    internal static int Run => run;

    /// <summary>Goes by the thread, not the context: a test runner wraps the loop's context in one of its own.</summary>
    internal static bool IsHere => Thread.CurrentThread == thread;

    /// <summary>Runs an action at the next frame's begin. Callable from any thread.</summary>
    public static void Post(Action action) => Post(static state => ((Action)state!)(), action);

    internal static void Post(SendOrPostCallback call, object? state)
    {
        posted.Enqueue((call, state));
        if (!IsHere) Errands.Interrupt();
    }

    /// <summary>Runs work on another thread; whoever awaits it goes on here.</summary>
    public static Task<T> Background<T>(Func<T> work, [CallerMemberName] string what = "") => Outside(Task.Run(work), what);

    public static Task Background(Action work, [CallerMemberName] string what = "") => Outside(Task.Run(work), what);

    /// <summary>
    /// Brings the end of work that runs elsewhere, such as a server call, to the begin of a later frame.
    /// Simulated time doesn't outrun it: there it is always the next frame. Whoever isn't in the loop gets the work itself.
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

    /// <summary>Ends all that lives, so that the next run begins anew.</summary>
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
        lateFrames.Clear();
        Errands.Clear();
        Bundle.ForgetArriving();
        run++;
        Failed = null;
        Time.Scale = 1;
        Time.Leap();
    }

    internal static void Report(Exception failure)
    {
        // With all that lives end its tasks, which is no failure.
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
        lateFrames.Step();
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
        /// <summary>What comes back only after its run has ended has nowhere to go on.</summary>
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
