/*
 * Shows the prices and the status of one pass and offers the player's taps as streams. The layer
 * neither buys nor restores anything: whoever listens to the streams does that and reports a new
 * status through RefreshStatus. Setup has to come first, since RefreshStatus and the buy and
 * restore streams read Item.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Platform;

/// <summary>What a pass brings, with the way to buy or restore it. The weekly and the monthly pass each have a template.</summary>
[Screen(LayerStyle.Page)]
public sealed class VoziPassLayer : AbstractSubLayer
{
    [FromTemplate] Node[] subscribedObjs = [];
    [FromTemplate] List<BuyDefaultButton> buyButtons = [];
    [FromTemplate] List<BuyDiscountButton> buyDiscountButtons = [];
    [FromTemplate] Q7Button restoreButton = null!;
    [FromTemplate] Q7Button faqButton = null!;
    [FromTemplate] Q7Button settlementButton = null!;
    [FromTemplate] Q7Button transactionButton = null!;
    [FromTemplate] Q7Button guideButton = null!;

    public SubscriptionItem Item { get; private set; } = null!;

    /// <summary>
    /// Item is read at the tap, not at the subscription, so a listener may subscribe before Setup
    /// has run.
    /// </summary>
    public Observable<ProductInfoV2> RestoreObservable => restoreButton.Clicked.Select(_ => Item.ProductInfo.ProductInfo);
    public Observable<Unit> FaqObservable => faqButton.Clicked;

    /// <summary>
    /// Joins the taps of the plain and the discount buttons, so a listener needn't know which price
    /// was on show. The item says so through its Details.
    /// </summary>
    public Observable<SubscriptionItem> BuyObservable => buyButtons.Select(buy => buy.button)
        .Concat(buyDiscountButtons.Select(buy => buy.button)).Select(button => button.Clicked.Select(_ => Item)).Merge();

    public Observable<ExternalUrlPage> OpenWebObservable => Observable.Merge(
        settlementButton.Clicked.Select(_ => ExternalUrlPage.Settlement),
        transactionButton.Clicked.Select(_ => ExternalUrlPage.Transaction),
        guideButton.Clicked.Select(_ => ExternalUrlPage.SubscriptionGuideline));

    public void Setup(SubscriptionItem item)
    {
        Item = item;
        RefreshStatus(item.BuyStatus);
    }

    /// <summary>
    /// Can be called again in either direction, as each mark and container is switched both on and
    /// off. It doesn't write the status to Item.BuyStatus, unlike the method of the same name in
    /// VoziSubscriptionItem.
    /// </summary>
    public void RefreshStatus(bool isSubscribed)
    {
        var details = Item.Details;
        var reach = Item.ProductInfo.MonthTotalBonusReachIconUrl;
        // One of three states applies: subscribed, plain price or introductory price. The restore
        // button belongs to the plain state alone.
        var isPlain = !isSubscribed && !details.IsActiveIntroductory;
        restoreButton.Node.Active = isPlain;
        foreach (var mark in subscribedObjs) mark.Active = isSubscribed;
        // The texts are set on hidden buttons too, so nothing stale shows when a later call makes
        // them visible.
        foreach (var buy in buyButtons)
        {
            buy.containerObj.Active = isPlain;
            // The unit comes from the product id: 週 for a weekly pass, 月 for any other.
            buy.priceText.Text = $"{Yen.Price(details.Price)}/{(PlatformStoreTerms.IsWeeklyPass(details.ProductId) ? "週" : "月")}";
            buy.bonusIcon.ShowReach(reach);
        }
        foreach (var buy in buyDiscountButtons)
        {
            // The opposite of isPlain among players without the pass, so the two kinds of button
            // are never shown together.
            buy.containerObj.Active = !isSubscribed && details.IsActiveIntroductory;
            // Names both prices, so the player sees what the pass costs once the first month is
            // over.
            buy.normalPriceText.Text = $"初月{Yen.Price(details.IntroductoryPrice)}、その後{Yen.Price(details.Price)}/月";
            buy.discountPriceText.Text = $"{Yen.Price(details.IntroductoryPrice)}<size=24>/初月</size>";
            buy.discountRatioText.Text = "zuネスパスに加入";
            buy.bonusIcon.ShowReach(reach);
        }
    }

    /// <summary>
    /// One plain buy button with its surroundings; containerObj shows or hides them together.
    /// </summary>
    public sealed class BuyDefaultButton
    {
        [FromTemplate] public Node containerObj = null!;
        [FromTemplate] public Q7Button button = null!;
        [FromTemplate] public Label priceText = null!;
        [FromTemplate] public Q7RawImage bonusIcon = null!;
    }

    /// <summary>Takes the plain button's place while there is an introductory price.</summary>
    public sealed class BuyDiscountButton
    {
        [FromTemplate] public Node containerObj = null!;
        [FromTemplate] public Q7Button button = null!;
        [FromTemplate] public Label normalPriceText = null!;
        [FromTemplate] public Label discountPriceText = null!;
        [FromTemplate] public Label discountRatioText = null!;
        [FromTemplate] public Q7RawImage bonusIcon = null!;
    }
}
