/*
 * Shows the cached log with buttons to copy it, resize it and move it between the screen's edges.
 * OpenLogViewAsync opens it and then passes the list through SetCacheProperty; until then the list
 * is empty. The interact flag is the shared state: it decides the height, the opacity and whether
 * the rows take touches.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>Lists the log at the top or the bottom of the screen, in full or as a strip that lets touches through.</summary>
[Screen(SubLayerType.DebugLog, LayerType.Debug)]
public sealed class DebugLogLayer : AbstractSubLayer
{
    const float FullHeight = 500, StripHeight = 200, StripAlpha = 0.6f, BottomMargin = 50;

    [FromTemplate] DebugLogLayout layout = null!;
    [FromTemplate] Button upButton = null!;
    [FromTemplate] Button downButton = null!;
    [FromTemplate] Button copyButton = null!;
    [FromTemplate] Button sizeButton = null!;

    IReadOnlyList<LogItem> logItems = [];
    bool interact = true;

    public override bool IgnoreBack => true;

    float Height => interact ? FullHeight : StripHeight;

    /// <param name="logItems">Newest first. The view follows its changes.</param>
    public void SetCacheProperty(IReadOnlyList<LogItem> logItems)
    {
        this.logItems = logItems;
        layout.Setup(logItems);
    }

    /// <summary>
    /// The list is newest first, so it is reversed to give a text that reads from oldest to newest.
    /// </summary>
    public void CopyToClipBoard() => Clipboard.Text = string.Concat(logItems.Reverse().Select(item => item.ToCopyString() + "\n"));

    protected override Task OnOpen()
    {
        // The view counts as docked at the top from the start, so only the way down is offered.
        upButton.Node.Active = false;
        copyButton.Clicked.Subscribe(_ => CopyToClipBoard()).AddTo(this);
        sizeButton.Clicked.Subscribe(_ => ToggleSize()).AddTo(this);
        upButton.Clicked.Subscribe(_ => Dock(atTop: true)).AddTo(this);
        downButton.Clicked.Subscribe(_ => Dock(atTop: false)).AddTo(this);
        return base.OnOpen();
    }

    void ToggleSize()
    {
        interact = !interact;
        Alpha = interact ? 1 : StripAlpha;
        layout.Node.Get<Group>()!.TakesHits = interact;
        // Changes the height alone and keeps the width.
        SelfTransform.Grow = SelfTransform.Grow with { Y = Height };
    }

    void Dock(bool atTop)
    {
        // Uses the current Height, so a strip stays a strip when it moves.
        if (atTop) SelfTransform.TopStretch(Height);
        else SelfTransform.BottomStretch(Height);
        SelfTransform.Shift = new(0, atTop ? 0 : BottomMargin);
        upButton.Node.Active = !atTop;
        downButton.Node.Active = atTop;
    }
}
