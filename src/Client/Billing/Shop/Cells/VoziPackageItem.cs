/*
 * Fills the cell of one pack: amounts, banner, price, purchase limit, reward icons and, where the
 * template has a timer, a countdown. Setup does all of this in one pass, and afterwards only the
 * countdown changes the cell. Taps go out through the callbacks that Setup was given. Setup
 * belongs to a fresh cell, as a second call would subscribe the button again and spawn the rewards
 * twice.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

/// <summary>One pack: Vozi or exclusive tickets, what comes with them, and how often or how long it can still be bought.</summary>
public sealed class VoziPackageItem : Component
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Label priceLabel = null!;
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Q7RawImage soonImage = null!;
    [FromTemplate] Label productName = null!;
    [FromTemplate] Label getVoziLabel = null!;
    [FromTemplate] Label breakdownLabel = null!;
    [FromTemplate] Label remainingNomberLabel = null!;
    /// <summary>
    /// Null in a template without a countdown, and Setup then ends before the timer is started.
    /// </summary>
    [FromTemplate] Node? remainingTimer;
    [FromTemplate] Label? remainingTimerLabel;
    [FromTemplate] Node rewardRoot = null!;
    [FromTemplate] Q7Button rewardItemTemplate = null!;

    public void Setup(
        PackProductInfo product, bool isExclusiveTicket, Action onPurchase, Action<int> openRewardItem,
        Func<string, bool> checkRatioChangeItem)
    {
        ShowAmounts(product, isExclusiveTicket);
        rawImage.SetTextureAsync(product.BannerUrl, setNativeSize: false);
        priceLabel.Text = Yen.Price(product.Price);
        button.Clicked.Subscribe(_ => onPurchase()).AddTo(this);

        var isLimited = product.LimitCountResetType != PackLimitCountResetType.Unlimited;
        var today = product.LimitCountResetType == PackLimitCountResetType.Daily ? "本日" : "";
        remainingNomberLabel.Node.Active = isLimited;
        // A Daily pack with 3 left reads 本日購入あと3回; other limits leave out 本日.
        remainingNomberLabel.Text = $"{today}購入あと{product.BuyRemainCount}回";
        // The remaining count matters just for a limited pack; an unlimited one can be bought even
        // if its count is 0.
        button.Interactable = !isLimited || product.BuyRemainCount > 0;
        // The empty address keeps the bonus box hidden on a pack that can't be bought.
        soonImage.ShowReach(button.Interactable ? product.MonthTotalBonusReachIconUrl : "");

        // The callback gets the reward's index in RewardItemList, so the order of the icons
        // follows that list. Items that checkRatioChangeItem accepts show no count.
        foreach (var (index, reward) in product.RewardItemList.Index())
            AddReward(reward, showsCount: !checkRatioChangeItem(reward.ItemId)).Clicked.Subscribe(_ => openRewardItem(index)).AddTo(this);

        // An end time of 0 means that there is no end, just like a missing term.
        if (remainingTimer is null || remainingTimerLabel is null || product.LimitedProductTerm is not { EndTime: not 0 } term) return;

        remainingTimer.Active = true;
        var end = TimeUtility.ServerTimeToUtcDateTime(term.EndTime);
        // Prepend shows the remaining time at once, not first at the next tick.
        TimeUtility.GetSecondsUpdateObservable().Prepend(TimeUtility.CurrentUtc).Subscribe(now => ShowRest(end - now)).AddTo(this);
    }

    void ShowAmounts(PackProductInfo product, bool isExclusiveTicket)
    {
        breakdownLabel.Node.Active = product.FreeAmount > 0;
        breakdownLabel.Text = $"{product.FreeAmount}{(isExclusiveTicket ? "円" : "zu")}おトク！";
        // A Vozi pack shows the sum, so 1000 paid and 200 free read 1200zu, with 200zu as the
        // gain. A ticket pack shows the paid count alone, and its free amount is a gain in yen.
        getVoziLabel.Text = isExclusiveTicket
            ? $"{product.PaidAmount}<size=20>枚</size>"
            : $"{product.PaidAmount + product.FreeAmount}<size=20>zu</size>";
        if (!isExclusiveTicket) productName.Text = product.ProductName;
    }

    Q7Button AddReward(Reward reward, bool showsCount)
    {
        var icon = rewardItemTemplate.Spawn(rewardRoot);
        icon.Name = reward.ItemId;
        icon.Node.Find("item_icon")!.Get<Q7Image>()!.SetItemThumbnailAsync(IconSize.S, reward.ItemId, setNativeSize: false, variant: "");
        var count = icon.Node.Find("txt_num")!.Get<Label>()!;
        count.Text = $"x{reward.Qty}";
        count.Node.Active = showsCount;
        return icon;
    }

    void ShowRest(TimeSpan rest)
    {
        // The countdown only ever turns the button off, so it can't reopen a pack whose count has
        // run out.
        if (rest < TimeSpan.Zero) button.Interactable = false;
        // A rest of exactly 0 isn't over yet, here as in the check above: 0 to 60 seconds read
        // あと1分, and anything longer goes to the formatter.
        remainingTimerLabel!.Text = rest.TotalSeconds switch
        {
            < 0 => "販売終了",
            <= 60 => "あと1分",
            _ => TimeExtention.FormatTimeUntilDHM(rest, hasSpace: false, FormatTimeFlag.OmitUnderMessage),
        };
    }
}
