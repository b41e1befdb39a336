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
    public void ShowHeader(HeaderLayerService headers, GlobalHeader.SHOWTYPE tabs)
    {
        if (isHeaderAsked) Header?.MoveFront();
        else OpenHeaderAsync(headers, tabs).Forget();
        isHeaderAsked = true;
    }

    async Task OpenHeaderAsync(HeaderLayerService headers, GlobalHeader.SHOWTYPE tabs)
    {
        var header = Header = await headers.GetContentsHeaderAsync();
        header.ShowTab(tabs);
        header.VoziTab.ShowButton(true);
        await (KeepsHeaderToTheEnd ? WaitClosedAsync() : WaitClosingAsync(CancellationToken.None));
        headers.ReleaseHeader(header, force: true);
    }
}
