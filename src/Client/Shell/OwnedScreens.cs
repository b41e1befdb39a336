namespace Varnel.Ostrel;

/// <summary>The screens that a handler or a scene has opened. They close with their owner.</summary>
sealed class OwnedScreens(Thing owner)
{
    readonly List<AbstractSubLayer> open = [];
    int closings;

    /// <summary>Ends as cancelled if the owner has closed its screens while this one was loading.</summary>
    public async Task<T> AddAsync<T>(Func<Task<T>> opening) where T : AbstractSubLayer
    {
        // While the owner is being destroyed its screens are closed already, but its token may not have fired yet.
        if (owner.Live() is null) throw new OperationCanceledException();

        var before = closings;
        var screen = await opening();
        if (closings != before)
        {
            screen.Close(force: true);
            throw new OperationCanceledException();
        }

        open.RemoveAll(other => other == screen || other.Live() == null);
        open.Add(screen);
        return screen;
    }

    public void CloseAll()
    {
        closings++;
        var closing = open.ToArray();
        open.Clear();
        foreach (var screen in closing.Reverse()) screen.Live()?.Close(force: true);
    }
}
