namespace Varnel.Ostrel;

static class Callbacks
{
    /// <summary>Starts something on subscription, and emits once when that calls back. Unsubscribing doesn't stop it.</summary>
    // A wrapped observer would dispose what follows on completion, and so cut off the next step of a SelectMany.
    public static Observable<Unit> ToObservable(Action<Action> start) => Observable.Create<Unit>(observer =>
    {
        start(() =>
        {
            observer.OnNext(Unit.Default);
            observer.OnCompleted();
        });
        return Disposable.Empty;
    }, rawObserver: true);

    /// <summary>Starts something and awaits its callback.</summary>
    public static async Task WaitAsync(Action<Action> start, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        await ToObservable(start).FirstAsync(token);
    }
}
