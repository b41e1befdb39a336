namespace Engine;

/// <summary>A wait that resumes once its condition holds. All are polled once a frame, in the order begun.</summary>
abstract class Pending
{
    static Pending?[] all = new Pending?[64];
    static int count;

    int slot = -1;

    public static int Count => count;

    public static void Step()
    {
        var begun = count;
        for (var i = 0; i < begun; i++)
            // Evaluating a condition can itself end the wait.
            if (all[i] is { } pending && pending.IsDue() && all[i] == pending)
            {
                pending.End();
                pending.GoOn();
            }

        var kept = 0;
        for (var i = 0; i < count; i++)
            if (all[i] is { } pending)
            {
                all[i] = null;
                pending.slot = kept;
                all[kept++] = pending;
            }
        count = kept;
    }

    public static void Clear()
    {
        for (var i = 0; i < count; i++) all[i]?.End();
        count = 0;
    }

    protected void Begin()
    {
        if (count == all.Length) Array.Resize(ref all, count * 2);
        slot = count;
        all[count++] = this;
    }

    protected void End()
    {
        if (slot < 0) return;

        all[slot] = null;
        slot = -1;
    }

    protected abstract bool IsDue();

    protected abstract void GoOn();
}
