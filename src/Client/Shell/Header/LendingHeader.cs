namespace Varnel.Ostrel;

/// <summary>A small header whose child "content" is lent to the global header.</summary>
public abstract class LendingHeader : AbstractSubLayer
{
    [FromTemplate] public Node Content { get; private set; } = null!;

    public override bool IgnoreBack => true;

    public void ShowContent(bool show) => Content.Active = show;

    /// <summary>Takes the content back, where it stands on the screen.</summary>
    public void UndoParent() => Content.SetParent(Node, keepWorld: true);

    protected override Task OnClose(bool force)
    {
        Content.Destroy();
        return base.OnClose(force);
    }
}
