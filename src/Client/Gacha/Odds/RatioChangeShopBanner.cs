namespace Varnel.Ostrel.Gacha;

/// <summary>Tells where, and for how long, a rate-up item has raised the player's odds.</summary>
[Screen(SubLayerType.RatioChangeShopBanner, LayerType.Front, LayerStyle.Sheet)]
public sealed class RatioChangeShopBanner : AbstractSubLayer
{
    [FromTemplate] Q7RawImage banner = null!;
    [FromTemplate] Label timeLimitText = null!;
    [FromTemplate] Label titleText = null!;
    [FromTemplate] Q7Button gotoShopButton = null!;

    Action? onClose;

    /// <param name="onClose">The player has closed it, by its button or the back key.</param>
    public void Setup(string bannerUrl, TimeSpan term, string title, bool canGotoShop, Action gotoShop, Action onClose)
    {
        this.onClose = onClose;
        banner.SetTextureAsync(bannerUrl, setNativeSize: false);
        timeLimitText.Text = $"今から{TimeExtention.FormatTimeUntil(term, FormatTimeFlag.OmitUnderMessage | FormatTimeFlag.OmitHead)}限定で";
        titleText.Text = $"「{title}」で";
        gotoShopButton.Node.Active = canGotoShop;
        gotoShopButton.Clicked.Subscribe(_ => gotoShop()).AddTo(this);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill && reason != BackReason.Curtain) Dismiss();
    }

    void Dismiss()
    {
        if (IsClosing) return;
        Close();
        onClose?.Invoke();
    }
}
