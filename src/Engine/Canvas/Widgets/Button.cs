/*
 * Raises Clicked for a tap or a call of Click, but only while interactable and not destroyed.
 */
namespace Engine;

public class Button : Widget
{
    public Signal<Unit> Clicked { get; } = new();

    /// <summary>Whether anybody listens to it.</summary>
    public virtual bool Heard => Clicked.Heard;

    public void Click()
    {
        if (Interactable && !Destroyed) Clicked.Raise(Unit.Default);
    }

    public override void OnClick(Touch touch) => Click();
}
