namespace Engine;

public static class TweenSettings
{
    public static Tween<T> Ease<T>(this Tween<T> tween, Ease ease)
    {
        tween.Curve = ease;
        return tween;
    }

    /// <summary>Back and forth without end.</summary>
    public static Tween<T> Yoyo<T>(this Tween<T> tween)
    {
        tween.BackAndForth = true;
        return tween;
    }

    /// <summary>Called with each value before it is set.</summary>
    public static Tween<T> OnStep<T>(this Tween<T> tween, Action<T> call)
    {
        tween.Stepped += call;
        return tween;
    }

    public static T Delay<T>(this T tween, double seconds) where T : Tween
    {
        tween.Wait(seconds);
        return tween;
    }

    /// <summary>Called after the delay.</summary>
    public static T OnStart<T>(this T tween, Action call) where T : Tween
    {
        tween.WhenStarted(call);
        return tween;
    }

    /// <summary>Called at the end, unless the tween was killed before.</summary>
    public static T OnDone<T>(this T tween, Action call) where T : Tween
    {
        tween.WhenDone(call);
        return tween;
    }
}
