namespace Varnel.Ostrel;

/// <summary>The game's toggle: with sounds, a tinted mark, and a moment's rest for all toggles after a click.</summary>
public class Q7Toggle : Toggle
{
    const double LockTime = 0.2;

    static Action<string>? playSe;
    static double lockedUntil;

    /// <summary>Without it, a tab that its group switched off quietly doesn't report the tap that brings it back.</summary>
    [FromTemplate] bool ignoreLastState = true;
    [FromTemplate] UISeType onSe;
    [FromTemplate] UISeType offSe;
    [FromTemplate] Drawable? stateTarget;
    [FromTemplate] Color onColor = Color.White;
    [FromTemplate] Color offColor = Color.White;

    readonly Signal<Unit> kept = new();

    bool lastState;

    public new Signal<bool> Changed { get; } = new();

    /// <summary>It was switched on, or was tapped while its group keeps it on.</summary>
    public Observable<Unit> Chosen => Changed.Where(on => on).AsUnitObservable().Merge(kept);

    public new bool On
    {
        get => base.On;
        set
        {
            lastState = base.On;
            base.On = value;
        }
    }

    public static void SetPlaySeMethod(Action<string>? play) => playSe = play ?? playSe;

    public void SetIsOnWithoutNotify(bool on)
    {
        lastState = on;
        Set(on, quiet: true);
    }

    protected override void OnCreate()
    {
        base.Changed.Subscribe(OnValueChanged).AddTo(this);
        Show();
    }

    protected override void OnStart() => lastState = On;

    public override void OnClick(Touch touch)
    {
        if (Time.Now < lockedUntil) return;

        lockedUntil = Time.Now + LockTime;
        var wasOn = On;
        base.OnClick(touch);
        if (wasOn && On && Interactable) kept.Raise(Unit.Default);
    }

    protected override void Show()
    {
        if (stateTarget != null) stateTarget.Color = On ? onColor : offColor;
    }

    void OnValueChanged(bool on)
    {
        if (on == lastState && !ignoreLastState) return;

        lastState = on;
        // A listener may switch the toggle off, as tabs are while their page slides in.
        var sound = !Interactable ? UISeType.None : on ? onSe : offSe;
        Changed.Raise(on);
        if (sound != UISeType.None) playSe?.Invoke(sound.ToName());
    }
}
