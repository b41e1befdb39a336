namespace Engine;

public static class Tasks
{
    /// <summary>
    /// For a started task that nobody awaits: its failure reaches <see cref="Loop.Failed"/> at once. A cancelled flow ends silently,
    /// and so does one that hits a disposed object after its owner's token has fired.
    /// </summary>
    public static void Forget(this Task task, CancellationToken token = default)
    {
        if (!task.IsCompletedSuccessfully) _ = Follow(task, token);
    }

    public static void Forget(this ValueTask task, CancellationToken token = default)
    {
        if (!task.IsCompletedSuccessfully) _ = Follow(task.AsTask(), token);
    }

    // No 'async void': test runners wait for those, and nothing steps the loop meanwhile.
    static async Task Follow(Task task, CancellationToken token)
    {
        var run = Loop.Run;
        try
        {
            await task;
        }
        catch (OperationCanceledException) { }
        catch (ObjectDisposedException) when (token.IsCancellationRequested) { }
        // What an earlier run has left behind is no failure of this one.
        catch (Exception) when (run != Loop.Run) { }
        catch (Exception first)
        {
            if (task.Exception is not { } all) Loop.Report(first);
            else
                foreach (var failure in all.InnerExceptions) Loop.Report(failure);
        }
    }

    /// <summary>Ends the subscription with a node, a component or whatever else can be destroyed.</summary>
    public static T AddTo<T>(this T subscription, Thing owner) where T : IDisposable
    {
        owner.Own(subscription);
        return subscription;
    }

    /// <summary>
    /// The way from a tap to a flow. Taps that come while the flow runs are ignored, its failure is reported,
    /// and after the subscription's end it ends silently.
    /// </summary>
    public static IDisposable SubscribeFlow<T>(this Observable<T> taps, Func<T, Task> flow) => Subscribe(taps, flow, queues: false);

    public static IDisposable SubscribeFlow<T>(this Observable<T> taps, Func<Task> flow) => taps.SubscribeFlow(_ => flow());

    /// <summary>For values that all count: runs one call after another.</summary>
    public static IDisposable SubscribeAwait<T>(this Observable<T> source, Func<T, Task> call) => Subscribe(source, call, queues: true);

    public static IDisposable SubscribeAwait<T>(this Observable<T> source, Func<Task> call) => source.SubscribeAwait(_ => call());

    static IDisposable Subscribe<T>(Observable<T> source, Func<T, Task> call, bool queues)
    {
        var waiting = new Queue<T>();
        var running = false;
        var end = new CancellationTokenSource();
        var subscription = source.Subscribe(value =>
        {
            if (running && !queues) return;

            waiting.Enqueue(value);
            if (!running) _ = RunAsync();
        });
        return Disposable.Create(() =>
        {
            end.Cancel();
            subscription.Dispose();
        });

        async Task RunAsync()
        {
            running = true;
            while (!end.IsCancellationRequested && waiting.TryDequeue(out var value)) await Follow(CallAsync(value), end.Token);
            running = false;
        }

        // What the call throws before its first await is a failure of its task, too.
        async Task CallAsync(T value) => await call(value);
    }
}
