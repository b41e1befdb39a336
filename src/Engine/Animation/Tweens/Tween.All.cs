namespace Engine;

using System.Runtime.CompilerServices;

/// <summary>All tweens that run, in the order started.</summary>
public partial class Tween
{
    static readonly List<Tween> all = [];

    bool known;

    /// <summary>Its sequence moves it, not the loop.</summary>
    internal bool Joined { get; private set; }

    /// <summary>Whether any value of the object is being changed.</summary>
    public static bool Runs(object owner)
    {
        foreach (var tween in all)
            if (!tween.Joined && tween.RunsFor(owner)) return true;
        return false;
    }

    /// <summary>Ends all that change the object.</summary>
    public static void Kill(object owner, bool complete = false)
    {
        var count = all.Count;
        for (var i = 0; i < count; i++)
            if (!all[i].Joined) all[i].KillFor(owner, complete);
    }

    /// <summary>Calls back with a number that runs from one value to another, both included.</summary>
    [OverloadResolutionPriority(1)]
    public static Tween<double> Value(object owner, double from, double to, double seconds, Action<double> step) =>
        new(owner, from, to, seconds, step, Mixing.Number);

    public static Tween<float> Value(object owner, float from, float to, double seconds, Action<float> step) =>
        new(owner, from, to, seconds, step, Mixing.Number);

    public static Tween<Vector2> Value(object owner, Vector2 from, Vector2 to, double seconds, Action<Vector2> step) =>
        new(owner, from, to, seconds, step, Mixing.Vector);

    public static Tween<Vector3> Value(object owner, Vector3 from, Vector3 to, double seconds, Action<Vector3> step) =>
        new(owner, from, to, seconds, step, Mixing.Vector);

    public static Tween<Color> Value(object owner, Color from, Color to, double seconds, Action<Color> step) =>
        new(owner, from, to, seconds, step, Mixing.Color);

    internal static void Step()
    {
        var count = all.Count;
        for (var i = 0; i < count; i++) all[i].Step(all[i].known ? Time.Delta : 0);
        all.RemoveAll(static tween => tween.Ended || tween.Joined);
    }

    /// <summary>Starts the tweens created since the last step.</summary>
    internal static void StepNew()
    {
        var count = all.Count;
        for (var i = 0; i < count; i++)
            if (!all[i].known) all[i].Step(0);
    }

    internal static void Clear() => all.Clear();

    /// <summary>Removes it from the tweens that the loop updates.</summary>
    internal void Join()
    {
        if (known || Joined) throw new InvalidOperationException("A tween that has begun can't join a sequence");

        Joined = true;
    }

    internal virtual bool RunsFor(object someone) => !Ended && owner == someone;

    internal virtual void KillFor(object someone, bool complete)
    {
        if (owner == someone) Kill(complete);
    }

    void Start()
    {
        all.Add(this);
        if (owner is Thing thing) thing.Tweened = true;
    }

    void Step(double seconds)
    {
        if (Ended || Joined) return;

        known = true;
        Advance(seconds);
    }
}
