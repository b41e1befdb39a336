namespace Varnel.Ostrel;

/// <summary>A player's value in the header. Gains fly in before it changes. While paused it keeps only the last change.</summary>
public abstract class HeaderTab<T> : Component, IHeaderTab
{
    [FromTemplate] TrailEffector effector = null!;

    GlobalHeader header = null!;
    Action<string> playSe = static _ => { };
    bool paused;
    T storedValue = default!;
    BonusType storedBonusType = BonusType.None;

    /// <summary>What the tab stands for. It may still be on its way.</summary>
    protected T Current { get; private set; } = default!;

    /// <summary>For how long the header comes out with a change.</summary>
    protected virtual double PeepTime => 4;

    public void Setup(T value, GlobalHeader header, Action<string> playSe)
    {
        this.header = header;
        this.playSe = playSe;
        Current = value;
        Show(value, instant: true);
    }

    public virtual void SetValue(T value, BonusType bonus = BonusType.None)
    {
        if (paused)
        {
            storedValue = value;
            storedBonusType = bonus;
            return;
        }

        var gain = GainOf(Current, value);
        Current = value;
        // A later change may have overtaken the particles: then that one is shown.
        Emit(gain, bonus, () => Show(Current, instant: false));
        OnChange(gain);
    }

    public void Pause()
    {
        if (paused) return;

        paused = true;
        storedValue = Current;
    }

    public void Resume()
    {
        if (!paused) return;

        paused = false;
        if (!IsSame(storedValue, Current)) SetValue(storedValue, storedBonusType);
    }

    public void SetUseEffector(bool use) => effector.SetUseEffector(use);

    public void EnableTrail(bool enable) => effector.EnableTrail(enable);

    public void SetTrailTarget(ITrailTargetHolder? holder) => effector.SetTrailTarget(holder);

    protected void Emit(int gain, BonusType bonus, Action onComplete) =>
        header.PeepHeader(PeepTime, () => effector.Emit(gain, bonus, playSe, onComplete));

    /// <summary>The real value has changed, and its particles have just started.</summary>
    protected virtual void OnChange(int gain) { }

    protected void PlaySe(SeType type) => playSe(type.ToName());

    protected virtual bool IsSame(T one, T other) => EqualityComparer<T>.Default.Equals(one, other);

    protected abstract int GainOf(T before, T now);

    protected abstract void Show(T value, bool instant);
}
