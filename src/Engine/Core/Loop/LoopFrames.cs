/*
 * Polls registered items once a frame on the loop's thread and keeps those whose MoveNext returns
 * true. Registrations from other threads are posted to the loop, so the list needs no lock.
 */
namespace Engine;

/// <summary>The frame provider for observables. What registers during a frame first runs in the next one.</summary>
sealed class LoopFrames : FrameProvider
{
    readonly List<IFrameRunnerWorkItem?> items = [];

    public override long GetFrameCount() => Time.Frame;

    public override void Register(IFrameRunnerWorkItem callback)
    {
        if (Loop.IsHere) items.Add(callback);
        else Loop.Post(() => items.Add(callback));
    }

    public void Clear() => items.Clear();

    public void Step()
    {
        var count = items.Count;
        for (var i = 0; i < count; i++)
        {
            var goesOn = false;
            try
            {
                goesOn = items[i]!.MoveNext(Time.Frame);
            }
            catch (Exception failure)
            {
                Loop.Report(failure);
            }
            // An item that threw is dropped like a finished one. Its slot is only emptied, since
            // removal would shift the items still to come.
            if (!goesOn) items[i] = null;
        }
        items.RemoveAll(static item => item == null);
    }
}
