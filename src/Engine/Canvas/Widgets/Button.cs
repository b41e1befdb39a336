namespace Engine;

public class Button : Widget
{
    public Signal<Unit> Clicked { get; } = new();

    public void Click()
    {
        if (Interactable && !Destroyed) Clicked.Raise(Unit.Default);
    }

    public override void OnClick(Touch touch) => Click();
}
