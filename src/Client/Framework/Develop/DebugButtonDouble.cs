/*
 * Shows a row with two independent buttons. OnCreate subscribes to both once, and the handlers
 * look up their action at click time, so a repeated Setup replaces actions instead of stacking
 * them.
 */
namespace Corvel.Develop;

public sealed class DebugButtonDouble : Component, IContent<(bool Left, bool Right)>
{
    [FromTemplate] Button leftButton = null!;
    [FromTemplate] Label leftText = null!;
    [FromTemplate] Button rightButton = null!;
    [FromTemplate] Label rightText = null!;

    Action? onLeftClick, onRightClick;

    /// <summary>
    /// Tells whether the buttons can be pressed, not whether they were.
    /// </summary>
    public (bool Left, bool Right) GetValue() => (leftButton.Interactable, rightButton.Interactable);

    public void Setup(string left, string right, Action? onLeftClick, Action? onRightClick)
    {
        leftText.Text = left;
        rightText.Text = right;
        this.onLeftClick = onLeftClick;
        this.onRightClick = onRightClick;
    }

    protected override void OnCreate()
    {
        leftButton.Clicked.Subscribe(_ => onLeftClick?.Invoke());
        rightButton.Clicked.Subscribe(_ => onRightClick?.Invoke());
    }
}
