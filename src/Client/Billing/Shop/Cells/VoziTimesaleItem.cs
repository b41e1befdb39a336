/*
 * Shows the time sale's banner, price and remaining time, and stays hidden until the picture's
 * callback arrives. Without a term Setup ends early and no countdown runs.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

/// <summary>The time sale. It comes with its picture.</summary>
public sealed class VoziTimesaleItem : Component
{
    [FromTemplate] Q7RawImage bannerImage = null!;
    [FromTemplate] Q7RawImage soonImage = null!;
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Label priceLabel = null!;
    [FromTemplate] Label expireTimeLabel = null!;

    public void Setup(PackProductInfo product, Term? term, Action onPurchase)
    {
        Node.Active = false;
        bannerImage.SetTextureAsync(product.BannerUrl, setNativeSize: false, () => Node.Active = true);
        priceLabel.Text = Yen.Price(product.Price);
        soonImage.ShowReach(product.MonthTotalBonusReachIconUrl);
        button.Clicked.Subscribe(_ => onPurchase()).AddTo(this);
        // An end time of 0 hides the label together with its parent.
        expireTimeLabel.Node.Parent!.Active = term is { EndTime: not 0 };
        if (term is null) return;

        var end = TimeUtility.ServerTimeToUtcDateTime(term.EndTime);
        // Prepend fills the label at once; otherwise it would keep the template's text until the
        // next minute.
        TimeUtility.GetMinuteUpdateObservable().Prepend(TimeUtility.CurrentUtc).Subscribe(now => ShowRest(end - now)).AddTo(this);
    }

    /// <summary>
    /// At 60 seconds or less the label reads 1分, while 61 seconds already go to the formatter.
    /// </summary>
    void ShowRest(TimeSpan rest) => expireTimeLabel.Text = rest.TotalSeconds <= 60
        ? "1分"
        : TimeExtention.FormatTimeUntilDHM(rest, hasSpace: false, FormatTimeFlag.OmitUnderMessage | FormatTimeFlag.OmitHead);
}
