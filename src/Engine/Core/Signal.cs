namespace Engine;

/// <summary>
/// Calls its listeners in order. One removed meanwhile isn't called, one added gets the next value, one that throws
/// doesn't stop the others.
/// </summary>
public sealed class Signal<T> : Observable<T>
{
    readonly List<Listener?> listeners = [];
    int raising;

    /// <summary>What a listener throws is only logged, instead of reaching <see cref="Loop.Failed"/>.</summary>
    public bool LogsFailures { get; init; }

    /// <summary>Whether anybody listens.</summary>
    public bool Heard => listeners.Exists(static listener => listener != null);

    public void Raise(T value)
    {
        raising++;
        var count = listeners.Count;
        var loggedBefore = Loop.OnlyLogsFailures;
        Loop.OnlyLogsFailures |= LogsFailures;
        for (var i = 0; i < count; i++) listeners[i]?.Observer.OnNext(value);
        Loop.OnlyLogsFailures = loggedBefore;
        if (--raising == 0) listeners.RemoveAll(static listener => listener == null);
    }

    public void Clear()
    {
        for (var i = 0; i < listeners.Count; i++) listeners[i] = null;
        if (raising == 0) listeners.Clear();
    }

    protected override IDisposable SubscribeCore(Observer<T> observer)
    {
        var listener = new Listener(this, observer);
        listeners.Add(listener);
        return listener;
    }

    sealed class Listener(Signal<T> signal, Observer<T> observer) : IDisposable
    {
        public Observer<T> Observer => observer;

        public void Dispose()
        {
            var at = signal.listeners.IndexOf(this);
            if (at < 0) return;

            if (signal.raising > 0) signal.listeners[at] = null;
            else signal.listeners.RemoveAt(at);
        }
    }
}
