/*
 * Fills the panel through separate calls: UpdateType picks the currency's icon, UpdateInfo sets
 * price, discount and invitation mark, and UpdatePresentInfo sets the present's button and
 * countdown. The gacha's caution and the present's share one container, which ShowCautions works
 * out again from both labels after either has changed. UpdateType and SetExclusiveTicket both
 * switch the ticket's image and ribbon, so the later call wins. SetFooterHeight and
 * SetTargetRectTransform share one subscription that moves the box vertically, and
 * CautionPositionY follows from where the box then stands.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>Stands on the lineup and tells the gacha's price, discount and marks, and the theme's present.</summary>
[Screen(SubLayerType.LootboxSaleInfo, LayerType.Middle)]
public sealed class LootboxSaleInfo : AbstractSubLayer
{
    [FromTemplate] Label cautionLabel = null!, presentCautionLabel = null!;
    [FromTemplate] Box cautionTextContainers = null!;
    [FromTemplate] Node notDuplicateObject = null!, exclusiveTicketRibbon = null!, trialGachaObject = null!;
    [FromTemplate] Node ribbonRoot = null!, freeObject = null!;
    [FromTemplate] Label ribbonTitle = null!, saleRatioLabel = null!;
    [FromTemplate] Node saleRoot = null!, voziIcon = null!, zoridoIcon = null!, discountRoot = null!;
    [FromTemplate] Q7Image exclusiveTicketImage = null!;
    [FromTemplate] Label normalPriceLabel = null!, discountPriceLabel = null!, originPriceLabel = null!;
    [FromTemplate] InvitationMark limitLabel = null!;
    [FromTemplate] Q7Button presentButton = null!;
    [FromTemplate] Q7Image presentButtonIcon = null!;
    [FromTemplate] Node presentRemainingIcon = null!, presentAllClaimedIcon = null!;
    [FromTemplate] Label presentRemainingGachaCountText = null!, presentRemainingTimeText = null!;

    IDisposable? following;

    public override bool IgnoreBack => true;

    /// <summary>The height at which a tried item's name appears.</summary>
    public float CautionPositionY => Box.Shift.Y + Box.Rect.Height;

    public void UpdateType(string currencyType)
    {
        voziIcon.Active = currencyType == Q7Define.CurrencyVozi;
        zoridoIcon.Active = currencyType == Q7Define.CurrencyZorido;
        exclusiveTicketRibbon.Active = exclusiveTicketImage.Node.Active = currencyType == Q7Define.CurrencyTicket;
    }

    public void UpdateInfo(DetailInfo info, ThemeDetailReply detail, bool isTutorial)
    {
        cautionLabel.Text = info.Caution;
        // Needs both the FashionPair type and a text. It must be set before ShowCautions, which
        // reads this flag.
        cautionLabel.Node.Active = info.Type == GachaType.FashionPair && info.Caution != "";
        ShowCautions();
        notDuplicateObject.Active = info.KaburinashiStatus == KaburinashiStatus.Available;

        // The tutorial overrides a discount: the normal price stays visible and reads 0. Otherwise
        // a DiscountRate of 30 hides the normal price and shows "30%OFF" with OriginPrice and
        // Price.
        var isDiscount = !isTutorial && info.DiscountRate > 0;
        normalPriceLabel.Node.Active = !isDiscount;
        normalPriceLabel.Text = isTutorial ? "0" : $"{info.Price}";
        ribbonRoot.Active = discountRoot.Active = isDiscount;
        ribbonTitle.Text = info.DiscountLabel;
        ribbonTitle.Node.Active = info.DiscountLabel != "";
        // From 100 on the free mark takes the place of the percentage: 99 still shows "99%OFF".
        freeObject.Active = info.DiscountRate >= 100;
        saleRatioLabel.Node.Active = !freeObject.Active;
        saleRatioLabel.Text = $"{info.DiscountRate}%OFF";
        originPriceLabel.Text = $"{info.OriginPrice}";
        discountPriceLabel.Text = $"{info.Price}";

        limitLabel.Show(detail.LockedPageInfo?.InvitationId, detail.IsLocked);
    }

    public void SetInvitationLabel(bool isLocked) => limitLabel.SetLocked(isLocked);

    /// <summary>Shows the present that begins last, and follows its term.</summary>
    public void UpdatePresentInfo(IEnumerable<PresentInfo> presentInfoList, Action<PresentInfo> onClickedPresent, bool isPresentView)
    {
        // Outside the present view, or with an empty list, everything stays as it was. The sort is
        // stable, so of two presents with the same StartAt the later in the list is taken.
        if (!isPresentView || presentInfoList.OrderBy(info => info.StartAt).LastOrDefault() is not { } present) return;

        // A maximum below 1 never counts as used up: 5 of 0 keeps the remaining icon, while 3 of 3
        // shows the claimed one.
        var isAllGiven = present.PresentCountMax >= 1 && present.PresentCount >= present.PresentCountMax;
        presentCautionLabel.Text = present.Caution;
        presentButtonIcon.ShowSmall(present.ItemId, ItemCategory.None);
        presentRemainingIcon.Active = !isAllGiven;
        presentAllClaimedIcon.Active = isAllGiven;
        presentRemainingGachaCountText.Text = $"{present.RemainCount}<size=12>回</size>";
        presentButton.Clicked.Subscribe(_ => onClickedPresent(present)).AddTo(this);
        // The prepended value refreshes the button and the time at once, instead of leaving them
        // unset until the next minute's tick.
        TimeUtility.GetMinuteUpdateObservable().Prepend(default(DateTime)).Subscribe(_ => RefreshPresentInfo(present)).AddTo(this);
    }

    public void SetFooterHeight(Observable<float> height)
    {
        // Only the newest source of heights may move the box; an older one would pull it back.
        following?.Dispose();
        following = height.Subscribe(y => Box.Shift = Box.Shift with { Y = y }).AddTo(this);
    }

    /// <summary>Stands on a box that rests on the bottom of the screen.</summary>
    public void SetTargetRectTransform(Box rect) => SetFooterHeight(Observable.Return(rect.Shift.Y + rect.Rect.Height));

    /// <summary>Without its price the panel shows the trial's mark.</summary>
    public void SetSaleRootActive(bool active)
    {
        saleRoot.Active = active;
        trialGachaObject.Active = !active;
    }

    public void SetExclusiveTicket(string ticketId)
    {
        exclusiveTicketImage.ShowTicket(ticketId);
        exclusiveTicketRibbon.Active = exclusiveTicketImage.Node.Active = true;
    }

    void RefreshPresentInfo(PresentInfo present)
    {
        // The clock is in milliseconds, so StartAt and EndAt are compared in that unit too.
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        presentButton.Node.Active = TimeExtention.IsBetween(now, present.StartAt, present.EndAt);
        presentRemainingTimeText.Text = TimeExtention.FormatTimeUntil(present.EndAt);
        // Appears only after the term: at exactly EndAt it is still hidden. Since time alone
        // changes this, the shared container is worked out again on each refresh.
        presentCautionLabel.Node.Active = now > present.EndAt && present.Caution != "";
        ShowCautions();
    }

    void ShowCautions() => cautionTextContainers.Active = cautionLabel.Node.Active || presentCautionLabel.Node.Active;
}
