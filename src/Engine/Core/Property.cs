namespace Engine;

/// <summary>A value that others follow. A change made by a follower is passed on once all have heard the one before.</summary>
public class Property<T>(T value) : ReactiveProperty<T>(value)
{
    Queue<T>? waiting;
    bool raising;

    protected override void OnNextCore(T value)
    {
        if (raising)
        {
            (waiting ??= []).Enqueue(value);
            return;
        }

        raising = true;
        try
        {
            base.OnNextCore(value);
            while (waiting is { Count: > 0 }) base.OnNextCore(waiting.Dequeue());
        }
        finally
        {
            raising = false;
        }
    }
}
