/*
 * Shows a row with one button; the subscription made in OnCreate reads onClick at each click, so
 * Setup can replace the action.
 */
namespace Corvel.Develop;

public sealed class DebugButton : Component, IContent<bool>
{
    [FromTemplate] Label titleText = null!;

    Action? onClick;

    public bool GetValue() => Node.Get<Button>()!.Interactable;

    public void Setup(string title, Action? onClick)
    {
        titleText.Text = title;
        this.onClick = onClick;
    }

    protected override void OnCreate() => Node.Get<Button>()!.Clicked.Subscribe(_ => onClick?.Invoke());
}
