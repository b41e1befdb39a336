/*
 * Shows a pass with its banner and its price or status. Setup has to run first, because ProductId
 * and RefreshStatus read the item that it keeps.
 */
namespace Varnel.Ostrel.Billing;

/// <summary>A pass in the shop's list. It leads to the pass's own screen.</summary>
public sealed class VoziSubscriptionItem : Component
{
    [FromTemplate] Label priceText = null!;
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Q7RawImage bonusIcon = null!;

    SubscriptionItem item = null!;

    public string ProductId => item.Details.ProductId;
    public Observable<Unit> TouchObservable => button.Clicked;

    public void Setup(SubscriptionItem pass)
    {
        item = pass;
        Name = ProductId;
        var info = pass.ProductInfo;
        // The banner is chosen here once; RefreshStatus changes only the price text.
        rawImage.SetTextureAsync(pass.Details.IsActiveIntroductory ? info.DiscountBannerUrl : info.BannerUrl, setNativeSize: false);
        bonusIcon.ShowReach(info.MonthTotalBonusReachIconUrl);
        RefreshStatus(pass.BuyStatus);
    }

    public void RefreshStatus(bool isSubscribed)
    {
        // The status is written back to the item, so whoever holds the same item sees the change.
        item.BuyStatus = isSubscribed;
        priceText.Text = isSubscribed ? "加入済み" : $"¥{Yen.Amount(item.Details.CurrentPrice)}";
    }
}
