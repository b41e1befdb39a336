namespace Varnel.Ostrel.Presents;

/// <summary>The last question before a gift or an offer is sent.</summary>
[Screen(SubLayerType.PresentPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class PresentPopupLayer : AbstractSubLayer
{
    [FromTemplate] Label txtPrice = null!;
    [FromTemplate] Label btnSendTxt = null!;
    [FromTemplate] Q7Button btnSend = null!;
    [FromTemplate] Node[] presentParts = [];
    [FromTemplate] Node[] exchangeParts = [];

    bool sends;

    /// <summary>Whether to send; if so, it ends when the popup has closed.</summary>
    public async Task<bool> AskAsync(int price, bool isExchange, CancellationToken token)
    {
        txtPrice.Text = $"{price}";
        btnSendTxt.Text = isExchange ? "申し込む" : "贈る";
        foreach (var part in presentParts) part.Active = !isExchange;
        foreach (var part in exchangeParts) part.Active = isExchange;
        await Wait.Until(() => this.Live() == null || (IsClosing && !sends), token);
        return sends;
    }

    protected override Task OnOpen()
    {
        btnSend.Clicked.Subscribe(_ => sends = true).AddTo(this);
        btnSend.Clicked.Subscribe(_ => Close()).AddTo(this);
        return base.OnOpen();
    }
}
