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

    /// <summary>Runs one call after another, or with <see cref="AwaitOperation.Drop"/> ignores values while one runs.</summary>
    public static IDisposable SubscribeAwait<T>(
        this Observable<T> source, Func<T, Task> call, AwaitOperation operation = AwaitOperation.Sequential)
    {
        if (operation is not (AwaitOperation.Sequential or AwaitOperation.Drop))
            throw new ArgumentOutOfRangeException(nameof(operation), operation, "Calls either wait their turn or are dropped");

        var waiting = new Queue<T>();
        var running = false;
        var ended = false;
        var subscription = source.Subscribe(value =>
        {
            if (running && operation == AwaitOperation.Drop) return;

            waiting.Enqueue(value);
            if (!running) _ = Run();
        });
        return Disposable.Create(() =>
        {
            ended = true;
            subscription.Dispose();
        });

        async Task Run()
        {
            running = true;
            while (!ended && waiting.TryDequeue(out var value))
                try
                {
                    await call(value);
                }
                catch (OperationCanceledException) { }
                catch (Exception failure)
                {
                    Loop.Report(failure);
                }
            running = false;
        }
    }

    public static IDisposable SubscribeAwait<T>(
        this Observable<T> source, Func<Task> call, AwaitOperation operation = AwaitOperation.Sequential) =>
        source.SubscribeAwait(_ => call(), operation);
}
