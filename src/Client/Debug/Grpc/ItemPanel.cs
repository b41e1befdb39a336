/*
 * Slides in when MainPanel sets its shift to zero and calls InitPanel, which empties both lists;
 * closing only shifts it away again.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>Two lists for items. It waits to the right of the screen.</summary>
public sealed class ItemPanel : Component
{
    static readonly Vector2 OutOfView = new(1000, 0);

    [FromTemplate] ScrollView myItemScrollRect = null!;
    [FromTemplate] ScrollView allFashionItemScrollRect = null!;
    [FromTemplate] Button closeButton = null!;

    public void InitPanel()
    {
        allFashionItemScrollRect.Content.RemoveChildren();
        DrawItemInfo();
    }

    public void DrawItemInfo() => myItemScrollRect.Content.RemoveChildren();

    /// <summary>
    /// The panel stays alive, 1000 units to the right, so the next opening reuses it.
    /// </summary>
    public void OnClickCloseItemPanel() => Box.Shift = OutOfView;

    protected override void OnCreate() => closeButton.Clicked.Subscribe(_ => OnClickCloseItemPanel()).AddTo(this);
}
