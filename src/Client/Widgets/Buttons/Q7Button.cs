namespace Varnel.Ostrel;

using System.Diagnostics.CodeAnalysis;

/// <summary>The game's button. After a click all of them drop clicks for a moment, so that a hasty finger acts only once.</summary>
public class Q7Button : Button
{
    const double DoubleClickInterval = 0.22, HoldTime = 0.6, LockTime = 0.3;
    const double SpringTime = 0.4;
    const float TextFade = 0.4f;

    /// <summary>By how much a pressed button gets wider and flatter. Smaller ones than the least yield less.</summary>
    static readonly Vector2 Yield = new(4, -6), LeastSize = new(84);

    static readonly Color DisableColor = new Rgba(200, 200, 200);

    static Action<string>? playSe;
    static Material? disableMainMaterial, disableChildMaterial;
    static double lockedUntil;

    [FromTemplate] bool disableTransitionOverride;
    [FromTemplate] bool activateDoubleClick;
    [FromTemplate] bool activateHold;
    [FromTemplate] UISeType sound;

    /// <summary>Gives way under the finger and springs back.</summary>
    [FromTemplate] bool springy;

    Dictionary<Label, Color>? childGraphics;
    Dictionary<Image, Material?>? childImages;
    Drawable? greyed;
    bool created, outOfRange, executedHold;
    double lastClick = double.NegativeInfinity;
    int clicks, presses;
    Vector2 squeezed;
    Tween? spring;

    /// <summary>Raised in place of <see cref="Button.Clicked"/> by the second of two quick clicks.</summary>
    public Signal<Unit> DoubleClicked { get; } = new();

    /// <summary>The finger has stayed on the button for a while. No click follows.</summary>
    public Signal<Unit> Held { get; } = new();

    public override bool Heard => base.Heard || DoubleClicked.Heard || Held.Heard;

    /// <summary>
    /// A click has just been taken. Whoever reacts to taps without a button heeds it, too. Never while the game's time stands still,
    /// or no button could start it again.
    /// </summary>
    public static bool AnyProcess => Time.Now < lockedUntil && Time.Scale > 0;

    /// <summary>Takes the lock of all buttons for its time.</summary>
    public static void AnyButtonAsync() => lockedUntil = Time.Now + LockTime;

    /// <summary>Takes the lock for a tap; false if it has to be ignored.</summary>
    public static bool TryTap()
    {
        if (AnyProcess) return false;

        AnyButtonAsync();
        return true;
    }

    public static void SetPlaySeMethod(Action<string>? play) => playSe = play ?? playSe;

    /// <summary>For the faces of all greyed buttons, and for the pictures on them.</summary>
    public static void SetDisableMaterial(Material? main, Material? child)
    {
        disableMainMaterial = main ?? disableMainMaterial;
        disableChildMaterial = child ?? disableChildMaterial;
    }

    protected override void OnCreate()
    {
        created = true;
        if (!disableTransitionOverride) Colors = Colors with { Greyed = DisableColor * Colors.Normal };
        ShowState();
    }

    public override void OnPress(Touch touch)
    {
        if (!Interactable) return;

        outOfRange = executedHold = false;
        if (springy)
        {
            spring?.Kill();
            Box.Squeeze = squeezed = Vector2.One + Yield / Vector2.Max(Box.Rect.Size, LeastSize);
        }
        if (activateHold) HoldAsync(++presses).Forget(Gone);
    }

    public override void OnRelease(Touch touch)
    {
        presses++;
        if (!springy || Box.Squeeze != squeezed) return;

        // At once, since a finger on its rim must still be on it for the click. The tween takes over before the frame is painted.
        Box.Squeeze = Vector2.One;
        spring = Tween.Value(this, squeezed, Vector2.One, SpringTime, squeeze => Box.Squeeze = squeeze).Ease(Ease.OutElastic);
    }

    public override void OnExit(Touch touch) => outOfRange = true;

    public override void OnClick(Touch touch)
    {
        var isDouble = activateDoubleClick && Time.Now - lastClick <= DoubleClickInterval;
        lastClick = isDouble ? double.NegativeInfinity : Time.Now;
        if (!isDouble && !TryTap()) return;

        if (executedHold) executedHold = false;
        else if (isDouble)
        {
            clicks++;
            if (Interactable) DoubleClicked.Raise(Unit.Default);
        }
        else if (activateDoubleClick) ClickLaterAsync(++clicks).Forget(Gone);
        else
        {
            if (Interactable && sound != UISeType.None) playSe?.Invoke(sound.ToName());
            Click();
        }
    }

    /// <summary>Greys the button with all on it while it can't be used.</summary>
    protected override void ShowState()
    {
        base.ShowState();
        var wanted = Interactable ? null : Look;
        if (!created || greyed == wanted) return;

        if (greyed != null) greyed.Material = null;
        if (wanted != null) wanted.Material = disableMainMaterial;
        greyed = wanted;

        if (childGraphics == null) FindChildText();
        if (childImages == null) FindChildImage();
        foreach (var (label, color) in childGraphics)
            label.Color = Interactable ? color : Color.Mix(color, DisableColor, TextFade);
        foreach (var (image, material) in childImages) image.Material = Interactable ? material : disableChildMaterial;
    }

    /// <summary>Takes the present colours of the texts as those to come back to.</summary>
    [MemberNotNull(nameof(childGraphics))]
    public void FindChildText() => childGraphics = Node.Below<Label>(sleeping: true).ToDictionary(label => label, label => label.Color);

    /// <summary>Takes the present materials of the pictures as those to come back to.</summary>
    [MemberNotNull(nameof(childImages))]
    public void FindChildImage() =>
        childImages = Node.Below<Image>(sleeping: true).Where(image => image != Look).ToDictionary(image => image, image => image.Material);

    async Task HoldAsync(int press)
    {
        await Wait.Seconds(HoldTime, Gone);
        if (press != presses || outOfRange) return;

        executedHold = true;
        Held.Raise(Unit.Default);
    }

    async Task ClickLaterAsync(int click)
    {
        await Wait.Seconds(DoubleClickInterval, Gone);
        if (click == clicks && Node.Running) Click();
    }
}
