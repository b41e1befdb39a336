namespace Varnel.Ostrel;

/// <summary>A number that counts to its new value.</summary>
public sealed class AnimateNumber : IDisposable
{
    readonly Property<long> currentNumber = new(0);

    /// <summary>Publishes the number shown now, then each step.</summary>
    public Observable<long> NumberObservable => currentNumber;

    public long GetValue() => currentNumber.Value;

    /// <summary>Each doubling of the way takes one frame more.</summary>
    public void SetValue(long value, bool instant)
    {
        Tween.Kill(this);
        var seconds = Math.Log2(Math.Max(1, Math.Abs(value - GetValue()))) / Loop.Fps;
        if (instant || seconds == 0) currentNumber.Value = value;
        else
            Tween.Value(this, (double)GetValue(), value, seconds, number => currentNumber.Value = (long)number)
                .Ease(Ease.OutExpo).OnDone(() => currentNumber.Value = value);
    }

    public void Dispose() => Tween.Kill(this, complete: true);
}
