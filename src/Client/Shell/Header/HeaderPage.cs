namespace Varnel.Ostrel;

/// <summary>A page with the player's money above it. The header goes with the page, however that closes.</summary>
public abstract class HeaderPage : AbstractSubLayer
{
    bool isHeaderAsked;

    /// <summary>Null until it has arrived.</summary>
    public GlobalHeader? Header { get => field.Live(); private set; }

    protected override bool MutesAvatars => true;

    /// <summary>The header also stays over the page's last motion.</summary>
    protected virtual bool KeepsHeaderToTheEnd => false;

    /// <summary>A second time it only brings the header to the front.</summary>
    /// <param name="earlier">The header of the page that gave way to this one, if there was any.</param>
    public void ShowHeader(HeaderLayerService headers, GlobalHeader.SHOWTYPE tabs, GlobalHeader? earlier = null)
    {
        if (isHeaderAsked) Header?.MoveFront();
        else OpenHeaderAsync(headers, tabs, earlier.Live()).Forget();
        isHeaderAsked = true;
    }

    /// <summary>Closes the page and leaves its header to the next one. Null if it hasn't arrived yet.</summary>
    public GlobalHeader? CloseBelowHeader()
    {
        var header = Header;
        Header = null;
        Close();
        return header;
    }

    async Task OpenHeaderAsync(HeaderLayerService headers, GlobalHeader.SHOWTYPE tabs, GlobalHeader? earlier)
    {
        earlier?.MoveFront();
        var header = Header = earlier ?? await headers.GetContentsHeaderAsync();
        header.ShowTab(tabs);
        header.VoziTab.ShowButton(true);
        await (KeepsHeaderToTheEnd ? WaitClosedAsync() : WaitClosingAsync(CancellationToken.None));
        if (Header == header) headers.ReleaseHeader(header, force: true);
    }
}
