namespace Engine;

using System.Runtime.CompilerServices;

/// <summary>
/// An animated change owned by an object. It starts with the loop's next step, never inside the call that creates it. Awaiting it returns
/// whether it ran to its end. Where an async method doesn't await it, the compiler wants "_ =" before it.
/// </summary>
public abstract partial class Tween
{
    /// <summary>Frames add up to seconds only roughly.</summary>
    private protected const double Tiny = 1e-6;

    readonly object owner;
    Action? started, done, resumed;
    double delay;
    bool begun, finished;

    private protected Tween(object owner)
    {
        this.owner = owner;
        if (owner is Thing { Destroyed: true }) Ended = true;
        else Start();
    }

    internal bool Ended { get; private set; }

    /// <summary>Leaves the value where it is and calls nothing back, or sets the end value and makes the calls that are left.</summary>
    public void Kill(bool complete = false)
    {
        if (Ended) return;

        if (complete && !Endless) Complete();
        else End(false);
    }

    public TweenAwaiter GetAwaiter() => new(this);

    internal bool Finished => finished;

    internal void WhenEnded(Action goOn) => resumed += goOn;

    internal void Wait(double seconds) => delay = seconds;

    internal void WhenStarted(Action call) => started += call;

    internal void WhenDone(Action call) => done += call;

    private protected virtual bool Endless => false;

    /// <summary>Captures the start values.</summary>
    private protected virtual void Begin() { }

    /// <summary>Advances the tween. Returns the seconds left over once it has ended, else less than 0.</summary>
    private protected abstract double Move(double seconds);

    /// <summary>Jumps to the end.</summary>
    private protected abstract void MoveToEnd();

    /// <summary>Killed: what belongs to it goes with it.</summary>
    private protected virtual void Drop() { }

    internal double Advance(double seconds)
    {
        if (delay > 0)
        {
            delay -= seconds;
            if (delay > Tiny) return -1;

            seconds = Math.Max(0, -delay);
            delay = 0;
        }
        BeginOnce();
        if (Ended) return seconds;

        var left = Move(seconds);
        if (left >= 0) End(true);
        return Ended ? Math.Max(0, left) : -1;
    }

    void Complete()
    {
        BeginOnce();
        if (!Ended) MoveToEnd();
        End(true);
    }

    void BeginOnce()
    {
        if (begun) return;

        begun = true;
        Guarded(started);
        if (!Ended) Begin();
    }

    void End(bool toTheEnd)
    {
        if (Ended) return;

        Ended = true;
        finished = toTheEnd;
        if (toTheEnd) Guarded(done);
        else Drop();
        var goOn = resumed;
        started = null;
        done = null;
        resumed = null;
        goOn?.Invoke();
    }

    private protected void Guarded(Action? call)
    {
        try
        {
            call?.Invoke();
        }
        catch (Exception failure)
        {
            Report(failure);
        }
    }

    private protected void Report(Exception failure) =>
        Log.Error($"{(owner as Node ?? (owner as Component)?.Node)?.Path ?? owner.ToString()}: a tween's callback failed: {failure}");
}

public readonly struct TweenAwaiter : ICriticalNotifyCompletion
{
    readonly Tween tween;

    internal TweenAwaiter(Tween tween) => this.tween = tween;

    public bool IsCompleted => tween.Ended;

    public bool GetResult() => tween.Finished;

    public void OnCompleted(Action continuation) => tween.WhenEnded(continuation);

    public void UnsafeOnCompleted(Action continuation) => tween.WhenEnded(continuation);
}
