namespace Varnel.Ostrel.Presents;

/// <summary>Tells the player that an exchange with this friend is still open.</summary>
[Screen(SubLayerType.PresentPopupConfirmLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class PresentPopupConfirmLayer : AbstractSubLayer
{
    [FromTemplate] Label txtPrice = null!;
    [FromTemplate] Q7Button btnCheck = null!;
    [FromTemplate] Q7Button btnSend = null!;

    /// <summary>True to look at the open one, false to send the new one. Ends as cancelled if the player does neither.</summary>
    public Task<bool> AskToCheckAsync(int price)
    {
        txtPrice.Text = $"{price}";
        return FirstTapAsync((btnCheck, true), (btnSend, false));
    }
}
