namespace Varnel.Ostrel;

/// <summary>A button that explains a screen. Its content can be lent to a header.</summary>
[Screen(SubLayerType.HowToHeader, LayerType.Middle, LayerStyle.Header)]
public sealed class HowToHeader : AbstractSubLayer
{
    [FromTemplate] Q7Button howToButton = null!;

    Action? onHowTo;

    public Node? Content { get; private set; }

    public override bool IgnoreBack => true;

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
        Content?.Destroy();
        return base.OnClose(force);
    }
}
