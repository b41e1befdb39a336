/*
 * Carries a gain from its arrival to the hiding of the tab. Setup must come first, as it supplies
 * the header and the sound. SetValue opens the header, emits the gain, lets the subclass draw the
 * result and starts the timer that hides the tab. Between Pause and Resume the data is only
 * stored, and Resume sends it down the same path.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>A tab that joins the header for a few seconds to count an event's gain. While paused it holds the gain back.</summary>
public abstract class EventTab<TData> : Component, IHeaderTab where TData : class
{
    const double PeepTime = 4;

    [FromTemplate] TrailEffector effector = null!;
    [FromTemplate] Q7Image emitIcon = null!;

    readonly SerialDisposable hiding = new();
    GlobalHeader header = null!;
    Action<string> playSe = static _ => { };
    TData? held;
    bool paused;

    protected abstract TimeSpan ShowTime { get; }

    public void Setup(GlobalHeader header, Action<string> playSe)
    {
        this.header = header;
        this.playSe = playSe;
        hiding.AddTo(this);
        Node.Active = false;
    }

    public void Pause() => paused = true;

    public void Resume()
    {
        var data = held;
        held = null;
        // Has to be cleared before SetValue, which would otherwise store the data again.
        paused = false;
        SetValue(data, isInstant: false);
    }

    /// <summary>Lets the gain fly in. Without data nothing happens.</summary>
    public void SetValue(TData? data, bool isInstant)
    {
        if (data == null) return;

        Node.Active = true;
        if (paused)
        {
            // There is room for one: a later gain during the same pause replaces the earlier.
            held = data;
            return;
        }

        header.PeepHeader(PeepTime, () =>
        {
            effector.Emit(GainOf(data), BonusType.None, playSe, () => ShowResult(data, isInstant));
            // Assigning a new timer disposes the one before, so a second gain restarts the full
            // time instead of being cut short by the first.
            hiding.Disposable = Observable.Timer(ShowTime).Subscribe(_ => Node.Active = false);
        });
    }

    protected static void ShowItem(Q7Image icon, string itemId) =>
        icon.SetItemThumbnailExAsync(ItemCategory.EventTicket, IconSize.S, itemId, setNativeSize: false);

    protected void SetTrail(string itemId, ITrailTargetHolder holder, bool useEffector, bool enableTrail)
    {
        // Stops a timer left from an earlier gain, which could otherwise hide the tab soon after
        // it has been prepared.
        hiding.Disposable = null;
        ShowItem(emitIcon, itemId);
        effector.SetTrailTarget(holder);
        effector.SetUseEffector(useEffector);
        effector.EnableTrail(enableTrail);
    }

    protected abstract int GainOf(TData data);

    protected abstract void ShowResult(TData data, bool isInstant);
}
