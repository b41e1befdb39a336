namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Proto;

/// <summary>
/// Links and follows the game's accounts on social networks. That happens in the browser, so the screen reloads on return.
/// </summary>
public sealed class SnsHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    SnsMainLayer? snsMainLayer;

    /// <summary>A page that is open gives way to a new one, once the status has arrived.</summary>
    public void Open() => OpenMainAsync().Forget(Gone);

    async Task OpenMainAsync()
    {
        var status = await LoadStatusAsync();
        var header = snsMainLayer.Live()?.CloseBelowHeader();
        var layer = await OpenAsync<SnsMainLayer>();
        if (layer != snsMainLayer) Wire(layer);
        layer.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.VoziAndZorido, header);
        await ShowAsync(layer, status);
    }

    /// <summary>The page stays where it is: the player may have opened something above it.</summary>
    async Task ReloadAsync(SnsMainLayer layer)
    {
        var status = await LoadStatusAsync();
        if (!layer.IsClosing) await ShowAsync(layer, status);
    }

    Task<SNSStatus> LoadStatusAsync()
    {
        var request = new SNSStatusRequest { FromMainPage = true };
        return Network.CallAsync(to => new SNS.SNSClient(to).GetSNSStatusAsync(request), repeatable: true).WaitAsync(Gone);
    }

    async Task ShowAsync(SnsMainLayer layer, SNSStatus status)
    {
        layer.Setup(status);
        if (status.PopupImageUrl == "") return;

        var popup = await OpenAsync<RawImagePopup>(LayerType.Middle);
        popup.Setup(status.PopupImageUrl, mainLabel: "", mainAction: null, closeAction: () => popup.Close(), ignoreBack: false);
    }

    void Wire(SnsMainLayer layer)
    {
        snsMainLayer = layer;
        layer.LinkClicked.SubscribeFlow(LinkAsync).AddTo(layer);
        layer.FollowClicked.SubscribeFlow(FollowAsync).AddTo(layer);
        Device.Focused.Where(_ => !layer.IsClosing).Subscribe(_ => ReloadAsync(layer).Forget(Gone)).AddTo(layer);
    }

    async Task LinkAsync(SNSType network)
    {
        var reply = await Network.TryCallAsync(to => new SNS.SNSClient(to).SNSLinkAsync(new() { SnsType = network }));
        if (reply != null) Device.OpenUrl(reply.SnsUrl);
    }

    async Task FollowAsync()
    {
        var reply = await Network.CallAsync(to => new SNS.SNSClient(to).FollowAsync(new Empty())).WaitAsync(Gone);
        if (reply.Success) Open();
        if (reply.SnsUrl != "") Device.OpenUrl(reply.SnsUrl);
    }
}
