namespace Varnel.Ostrel;

/// <summary>A small header whose child "content" is lent to the global header.</summary>
public abstract class LendingHeader : AbstractSubLayer
{
    [FromTemplate] public Node Content { get; private set; } = null!;

    public override bool IgnoreBack => true;

    public void ShowContent(bool show) => Content.Active = show;

    /// <summary>Takes the content back to the same place in this header as in the other one. Either may be sliding in or out.</summary>
    public void UndoParent(Box other)
    {
        if (Content.Parent == Node) return;

        var place = Content.WorldPosition - other.Corner(1);
        Content.SetParent(Node);
        Content.WorldPosition = Box.Corner(1) + place;
    }

    protected override Task OnClose(bool force)
    {
        Content.Destroy();
        return base.OnClose(force);
    }
}
