/*
 * Drives a label through an animated number. SetOptions puts the old amount there at once, and the
 * base class later asks for the gain and for the count up to the new amount. The label is written
 * only by the subscription made in OnCreate.
 */
namespace Varnel.Ostrel.Events;

/// <summary>Counts an event's item up from its old amount.</summary>
public sealed class EventHeaderTab : EventTab<EventItemData>
{
    [FromTemplate] Q7Image mainIcon = null!;
    [FromTemplate] Label label = null!;

    readonly AnimateNumber number = new();
    bool useEffector = true;

    protected override TimeSpan ShowTime => TimeSpan.FromSeconds(4.5);

    /// <summary>Shows the tab with the old amount.</summary>
    public void SetOptions(EventItemData? data, ITrailTargetHolder holder, bool useEffector, bool enableTrail)
    {
        if (data == null) return;

        this.useEffector = useEffector;
        SetTrail(data.ItemId, holder, useEffector, enableTrail);
        ShowItem(mainIcon, data.ItemId);
        number.SetValue(data.BeforeAmount, instant: true);
        Node.Active = true;
    }

    protected override void OnCreate() => number.NumberObservable.Subscribe(shown => label.Text = $"{shown}").AddTo(this);

    protected override void OnDestroy() => number.Dispose();

    /// <summary>
    /// Measured from the number now held, not from BeforeAmount: at 120 with 150 to reach, the gain
    /// is 30.
    /// </summary>
    protected override int GainOf(EventItemData data) => (int)(data.AfterAmount - number.GetValue());

    /// <summary>
    /// Without the effector the number counts up even if an instant change was asked for.
    /// </summary>
    protected override void ShowResult(EventItemData data, bool isInstant) => number.SetValue(data.AfterAmount, isInstant && useEffector);
}
