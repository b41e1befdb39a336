namespace Varnel.Ostrel.Develop;

/// <summary>A scrolling list of plain buttons, on the node of its scroll view.</summary>
public sealed class ButtonList : Component
{
    [FromTemplate] Button buttonTemplate = null!;

    public void Fill<T>(IEnumerable<T> entries, Func<T, string> caption, Action<T>? onClick)
    {
        var content = Node.Get<ScrollView>()!.Content;
        content.RemoveChildren();
        foreach (var entry in entries)
        {
            var button = buttonTemplate.Spawn(content);
            button.Node.Below<Label>(sleeping: true)[0].Text = caption(entry);
            button.Clicked.Subscribe(_ => onClick?.Invoke(entry)).AddTo(button);
        }
    }
}
