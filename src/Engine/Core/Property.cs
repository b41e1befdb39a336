namespace Engine;

/// <summary>An observable value. A change made by a subscriber is published once all subscribers have received the previous one.</summary>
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
