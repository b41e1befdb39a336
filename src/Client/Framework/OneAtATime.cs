namespace Corvel;

/// <summary>Lets one thing go on at a time. What is asked for meanwhile never starts.</summary>
public sealed class OneAtATime
{
    public bool IsBusy { get; private set; }

    public async Task TryAsync(Func<Task> work)
    {
        if (IsBusy) return;

        IsBusy = true;
        using var running = Disposable.Create(() => IsBusy = false);
        await work();
    }
}
