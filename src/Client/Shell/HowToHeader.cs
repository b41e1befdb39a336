/*
 * Slides in from the top with a button whose taps go to the callback from Setup. OnOpen looks up
 * the child "content", so ShowContent and UndoParent do nothing before that. Another header may
 * take the content as its own child until UndoParent brings it back.
 */
namespace Varnel.Ostrel;

/// <summary>A button that explains a screen. Its content can be lent to a header.</summary>
public sealed class HowToHeader : AbstractSubLayer
{
    [FromTemplate] Q7Button howToButton = null!;

    Action? onHowTo;

    public Node? Content { get; private set; }

    public override bool IgnoreBack => true;
    protected override LayerTransitionType InTransitionType => LayerTransitionType.TOP_IN;
    protected override LayerTransitionType OutTransitionType => LayerTransitionType.TOP_OUT;

    public void Setup(Action? onHowTo) => this.onHowTo = onHowTo;

    public void ShowContent(bool show) => Content?.Active = show;

    public void UndoParent() => Content?.SetParent(Node, keepWorld: true);

    protected override Task OnOpen()
    {
        Content = Node.Find("content");
        howToButton.Clicked.Subscribe(_ => onHowTo?.Invoke()).AddTo(this);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        // While lent, the content hangs below another parent, so it has to be destroyed by itself
        // here.
        Content?.Destroy();
        return base.OnClose(force);
    }
}
