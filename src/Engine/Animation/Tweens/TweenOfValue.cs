/*
 * Moves one value from a start to a target over a number of seconds. Begin fetches the start if a
 * reader was given, Move adds up the time passed and mixes both ends by the eased share, and Show
 * hands the result to Stepped and then to the writer. Begin must come before Move, or a tween with
 * a reader starts from default(T).
 */
namespace Engine;

/// <summary>Changes one value.</summary>
public sealed class Tween<T> : Tween
{
    readonly Func<T>? read;
    readonly T to;
    readonly double seconds;
    readonly Action<T> write;
    readonly Func<T, T, double, T> mix;
    T from;
    double played;

    internal Tween(object owner, T from, T to, double seconds, Action<T> write, Func<T, T, double, T> mix) : base(owner)
    {
        this.from = from;
        this.to = to;
        this.seconds = seconds;
        this.write = write;
        this.mix = mix;
    }

    internal Tween(object owner, Func<T> read, T to, double seconds, Action<T> write, Func<T, T, double, T> mix)
        : this(owner, default(T)!, to, seconds, write, mix) => this.read = read;

    internal Ease Curve { get; set; } = Ease.OutQuad;
    internal bool BackAndForth { get; set; }
    internal Action<T>? Stepped { get; set; }

    private protected override bool Endless => BackAndForth;

    private protected override void Begin()
    {
        if (read != null) from = read();
    }

    private protected override double Move(double passed)
    {
        played += passed;
        if (BackAndForth && seconds > 0)
        {
            // With 2 seconds and 3 played, way is 1.5, which gives a share of 0.5 on the way back.
            var way = played / seconds % 2;
            Show(Between(way > 1 ? 2 - way : way));
            return -1;
        }
        if (played < seconds - Tiny)
        {
            Show(Between(played / seconds));
            return -1;
        }

        // Shows the target itself, not a mix. The result is the time left over: 2.5 played of 2
        // gives 0.5, while -1 means still running.
        MoveToEnd();
        return Math.Max(0, played - seconds);
    }

    private protected override void MoveToEnd() => Show(to);

    T Between(double share) => mix(from, to, Easing.At(Curve, share));

    void Show(T value)
    {
        try
        {
            Stepped?.Invoke(value);
        }
        catch (Exception failure)
        {
            Report(failure);
        }
        // Stepped may have ended the tween, and then nothing more is written.
        if (Ended) return;

        try
        {
            write(value);
        }
        catch (Exception failure)
        {
            Report(failure);
        }
    }
}
