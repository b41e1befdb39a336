namespace Varnel.Ostrel.Gacha;

/// <summary>Explains a theme's own ticket, and leads to the shop that sells it.</summary>
[Screen(SubLayerType.LootboxExclusiveTicketPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxExclusiveTicketPopup : AbstractSubLayer
{
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Q7Button shopButton = null!;

    public void Setup(string imageUrl, Action openShopAction)
    {
        rawImage.SetTextureAsync(imageUrl, setNativeSize: false, () => rawImage.Color = Color.White);
        shopButton.Clicked.Subscribe(_ => openShopAction()).AddTo(this);
    }
}
