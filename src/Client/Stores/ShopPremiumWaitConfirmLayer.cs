namespace Varnel.Ostrel.Stores;

/// <summary>Asks whether to wait for a store that is announced, or to stop waiting for it.</summary>
[Screen(SubLayerType.ShopPremiumWaitConfirmLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class ShopPremiumWaitConfirmLayer : AbstractSubLayer
{
    const float BannerWidth = 600;

    [FromTemplate] Label shopName = null!, shopOpenTime = null!;
    [FromTemplate] Q7RawImage shopBanner = null!;
    [FromTemplate] Box bannerMask = null!;
    [FromTemplate] Q7Button waitBtn = null!, waitCancelBtn = null!;

    /// <summary>For a player who waits for no store, for another one, and for this one.</summary>
    [FromTemplate] Node waitDescription = null!, waitingDescription = null!, waitCancelDescription = null!;

    Action<string>? onTapWait;
    string brandId = "";

    /// <param name="onTapWait">Takes the store to wait for; an empty id ends the wait.</param>
    public void Initialize(
        string brandId, string currentWaitId, string imgUrl, string shopName, DateTime startDate, DateTime endDate,
        Action<string> onTapWait)
    {
        this.brandId = brandId;
        this.onTapWait = onTapWait;
        var isWaited = brandId == currentWaitId;
        waitBtn.Node.Active = !isWaited;
        waitCancelBtn.Node.Active = waitCancelDescription.Active = isWaited;
        waitDescription.Active = !isWaited && currentWaitId == "";
        waitingDescription.Active = !isWaited && currentWaitId != "";
        this.shopName.Text = shopName;
        shopOpenTime.Text = $"{startDate.FormatTimeYYYYMD()}～{endDate.FormatTimeYYYYMD()}";
        shopBanner.SetTextureAsync(
            imgUrl, setNativeSize: true,
            onFinish: () => bannerMask.Grow = shopBanner.Box.Grow *= BannerWidth / shopBanner.Box.Grow.X);
    }

    protected override Task OnOpen()
    {
        waitBtn.Clicked.Subscribe(_ => Answer(brandId)).AddTo(this);
        waitCancelBtn.Clicked.Subscribe(_ => Answer("")).AddTo(this);
        return base.OnOpen();
    }

    void Answer(string storeId)
    {
        onTapWait?.Invoke(storeId);
        Close();
    }
}
