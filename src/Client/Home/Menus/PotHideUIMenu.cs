/*
 * Slides its button down and turns its arrow when the interface is hidden, and reports the new
 * state of each tap. It hides nothing else itself; listeners of HideObservable do that.
 */
namespace Varnel.Ostrel.Home;

/// <summary>The button that hides the interface around a room, and brings it back.</summary>
[Screen(SubLayerType.PotHideButton, LayerType.Back)]
public sealed class PotHideUIMenu : AbstractSubLayer
{
    const float Drop = 120, DisabledAlpha = 0.5f;
    const double TurnTime = 0.15, MoveTime = 0.3;

    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Group buttonGroup = null!;
    [FromTemplate] Node arrow = null!;

    readonly Signal<bool> hideSubject = new();
    float shownY;

    public bool IsHide { get; set; }

    /// <summary>The new state after each tap.</summary>
    public Observable<bool> HideObservable => hideSubject;

    public override bool IgnoreBack => true;

    public void EnableButton(bool enable)
    {
        button.Interactable = enable;
        buttonGroup.Alpha = enable ? 1 : DisabledAlpha;
    }

    /// <summary>
    /// Raises no signal, so code that calls this directly has to hide or show the interface itself.
    /// </summary>
    public void ToggleHide()
    {
        IsHide = !IsHide;
        Tween.Kill(arrow);
        Tween.Kill(button.Box);
        arrow.TweenAngles(new(0, 0, IsHide ? 180 : 0), TurnTime);
        // The target is counted from the resting place and not from the present one, so quick taps
        // can't make the button drift. From 200 it goes to 80 and back to 200.
        button.Box.TweenShiftY(IsHide ? shownY - Drop : shownY, MoveTime).Ease(Ease.OutQuad);
    }

    protected override Task OnOpen()
    {
        // Has to be read before the first toggle, as both positions are derived from it.
        shownY = button.Box.Shift.Y;
        button.Clicked.Subscribe(_ =>
        {
            ToggleHide();
            hideSubject.Raise(IsHide);
        }).AddTo(this);
        return base.OnOpen();
    }
}
