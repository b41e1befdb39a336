/*
 * Lets an AnimateNumber stand between the balance and the label: Show gives it the target, and
 * each number that it publishes is written out.
 */
namespace Varnel.Ostrel;

/// <summary>A balance as a number that counts.</summary>
public abstract class CurrencyHeaderTab : HeaderTab<long>
{
    readonly AnimateNumber balance = new();

    [FromTemplate] protected Label label = null!;

    protected override void OnCreate() => balance.NumberObservable.Subscribe(number => label.Text = $"{number}").AddTo(this);

    protected override void OnDestroy() => balance.Dispose();

    /// <summary>
    /// Clamped while still a long: a plain cast would turn a gain of 3,000,000,000 negative.
    /// </summary>
    protected override int GainOf(long before, long now) => (int)Math.Clamp(now - before, int.MinValue, int.MaxValue);

    protected override void Show(long value, bool instant) => balance.SetValue(value, instant);
}
