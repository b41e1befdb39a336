/*
 * Shows a product in one of four forms, chosen by which of Zorido, VoziCart, VoziSingle and Camp
 * its detail carries. SetupCommon fills the item's part. SetupFlavor subscribes to the count of
 * breach tickets, and each value runs Fill, which hides the variable parts and lets one Update
 * method show those of its form. That method also sets onBuy, which Buy calls with the count
 * before it closes the sheet.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;

/// <summary>An item's detail as a store shows it: with price, limit and stock, and the buttons of the store's kind.</summary>
[Screen(SubLayerType.ShopItemDetail, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ShopItemDetail : AbstractSubLayer
{
    const string BoughtOut = "購入済";

    [FromTemplate] ItemDetailContent content = null!;
    [FromTemplate] ShopItemDetailNameInfo nameInfo = null!;
    [FromTemplate] ShopItemDetailLockInfo lockInfo = null!;
    [FromTemplate] ShopItemDetailPairButton pairButton = null!;
    [FromTemplate] Q7Button okButton = null!, lockedButton = null!, exchangeButton = null!;
    [FromTemplate] Q7Button transactionButton = null!, playButton = null!;
    [FromTemplate] Label okText = null!, nextDiscountLabel = null!, exchangeLabel = null!, flavorText = null!;
    [FromTemplate] Q7Image lockedFront = null!, lockedBack = null!, breachTicketIcon = null!;
    [FromTemplate] Image exchangeCurrency = null!;
    [FromTemplate] Node flavorRoot = null!, nextDiscountRoot = null!, breachTicket = null!, stockRoot = null!, soldOut = null!;
    [FromTemplate] Label stockLabel = null!;
    [FromTemplate] ShopItemDetailLimit buyLimit = null!, exchangeLimit = null!;

    /// <summary>
    /// Holds one subscription at a time: assigning another disposes the last, so a second
    /// SetupFlavor stops the refills for the earlier detail.
    /// </summary>
    readonly SerialDisposable counting = new();
    Action<int>? onBuy;
    Action? onLocked;

    public Observable<Unit> ItemNameCopyObservable => nameInfo.ItemNameCopyObservable;
    public Observable<Unit> WishObservable => content.WishObservable;
    public Observable<Unit> PlaySoundItemObservable => playButton.Clicked;
    public Observable<ExternalUrlPage> OpenWebObservable => transactionButton.Clicked.Select(_ => ExternalUrlPage.Transaction);

    public void SetupCommon(ItemDetailCommonDisplayInfo info, int price, Sprite? currencySprite, int qty, bool viewRelease)
    {
        content.Setup(info.Master, info.WishProperty, info.WishCount, info.ItemLockProperty);
        nameInfo.UpdateInfo(info.Master, info.Stock, price, currencySprite, qty, info.ReleaseTime, viewRelease);
        playButton.Node.Active = info.Master.Type == ItemType.Sound;
    }

    /// <param name="isLocked">The player lacks the invitation <paramref name="invitationId"/>.</param>
    public void SetupFlavor(
        StoreItemDetail detail, bool isLocked, Action? onLocked, string invitationId, LootBoxStatusType lootBoxStatus)
    {
        this.onLocked = onLocked;
        // Without a ticket offer a single 0 takes its place, so Fill still runs, just once. The
        // number itself is ignored and serves only as the signal to fill the sheet again.
        var tickets = (detail.VoziCart?.BreachTicket ?? detail.VoziSingle?.BreachTicket)?.Held ?? Observable.Return(0);
        counting.Disposable = tickets.Subscribe(_ => Fill(detail, isLocked, invitationId, lootBoxStatus));
    }

    protected override Task OnOpen()
    {
        counting.AddTo(this);
        okButton.Clicked.Subscribe(_ => Buy(1)).AddTo(this);
        exchangeButton.Clicked.Subscribe(_ => Buy(1)).AddTo(this);
        lockedButton.Clicked.Subscribe(_ => onLocked?.Invoke()).AddTo(this);
        return base.OnOpen();
    }

    void Fill(StoreItemDetail detail, bool isLocked, string invitationId, LootBoxStatusType lootBoxStatus)
    {
        Node[] variable =
        [
            okButton.Node, pairButton.Node, lockedButton.Node, exchangeButton.Node, transactionButton.Node, lockInfo.Node, nextDiscountRoot,
            breachTicket,
        ];
        // The Update methods switch on what their form needs, so without this reset a button from
        // an earlier fill could remain.
        foreach (var part in variable) part.Active = false;
        // At most one of the two limits shows, as they ask for opposite values of IsCampEvent. The
        // exchange limit also needs stock.
        buyLimit.Show(detail, isShown: detail.IsLimited && !detail.IsCampEvent);
        exchangeLimit.Show(detail, isShown: detail is { IsLimited: true, IsInStock: true, IsCampEvent: true });

        // In an ended store, who lacks the money would be led to buy some in vain.
        var sells = !isLocked && lootBoxStatus != LootBoxStatusType.Closed;
        // The first form present wins, and with none only the common part and the limits remain.
        // Zorido and Camp don't receive sells, since their infos bring a flag of their own for the
        // button.
        if (detail.Zorido is { } zorido) UpdateZorido(zorido);
        else if (detail.VoziCart is { } cart) UpdateVoziCart(detail, cart, sells);
        else if (detail.VoziSingle is { } single) UpdateVoziSingle(detail, single, sells, isLocked, invitationId);
        else if (detail.Camp is { } camp) UpdateCampEvent(detail, camp);

        if (!isLocked || !detail.IsVoziSingle) return;

        // Comes after the form's update because the reset in Fill has hidden this button. In any
        // status but Normal it stays hidden.
        lockedButton.Node.Active = lootBoxStatus == LootBoxStatusType.Normal;
        lockedFront.ShowTicket(invitationId);
        lockedBack.ShowTicket(invitationId);
    }

    void Buy(int count)
    {
        // The count is 1 from okButton and exchangeButton, and 1 or 2 from pairButton. The sheet
        // closes even if no handler is set.
        onBuy?.Invoke(count);
        Close();
    }

    void UpdateZorido(ZoridoStoreItemDetailInfo zorido)
    {
        onBuy = zorido.OnBuy;
        // An empty LockText means that nothing is locked. Otherwise the condition is shown and the
        // flavour text gives way to it.
        lockInfo.Node.Active = zorido.LockText != "";
        lockInfo.UpdateInfo(zorido.LockText, zorido.LockConditionEvent);
        ShowFlavor(lockInfo.Node.Active ? "" : zorido.FlavorText);
        ShowOk(zorido.OkButtonText, zorido.IsOkInteractable);
        UpdateStock(zorido.StockInfo, isZoridoShop: true);
    }

    void UpdateVoziCart(StoreItemDetail detail, VoziCartStoreItemDetailInfo cart, bool sells)
    {
        onBuy = cart.OnBuy;
        // An open, unlocked store is needed in any case. Beyond that, either purchases must remain
        // or a ticket must be usable, so a ticket can enable the button when IsBuyRemain is false.
        var canBuy = sells && (detail.IsBuyRemain || cart.BreachTicket.Use);
        ShowFlavor(cart.DescriptionText);
        ShowOk(detail.IsLimitReached ? BoughtOut : cart.OkButtonText, canBuy);
        // CartInfo sends -1 for both numbers when no further discount follows, and these tests
        // then hide the hint. A difference of 2 and a rate of 10 show "あと2点購入で10%OFF".
        nextDiscountRoot.Active = canBuy && cart is { NextDiscountDiff: >= 1, NextDiscountRate: >= 1 };
        nextDiscountLabel.Text = $"あと{cart.NextDiscountDiff}点購入で{cart.NextDiscountRate}%OFF";
        ShowBreachTicket(detail, cart.BreachTicket);
        UpdateStock(cart.StockInfo, isZoridoShop: false);
    }

    /// <summary>What is worn can be bought for both avatars at once.</summary>
    void UpdateVoziSingle(StoreItemDetail detail, VoziSingleStoreItemDetailInfo single, bool sells, bool isLocked, string invitationId)
    {
        onBuy = single.OnBuy;
        var canBuy = sells && (detail.IsBuyRemain || single.BreachTicket.Use);
        transactionButton.Node.Active = true;
        ShowFlavor(single.DescriptionText);
        ShowBreachTicket(detail, single.BreachTicket);
        UpdateStock(single.StockInfo, isZoridoShop: false);
        // Outside Fashion a single button does, and a locked product gets none here because Fill
        // may show lockedButton instead.
        if (single.ItemCategory.Tab() != ShopCategory.Fashion)
        {
            if (!isLocked) ShowOk(single.OkButtonText, canBuy);
            return;
        }

        pairButton.Node.Active = true;
        // ShowBreachTicket must have run before this, since breachTicket.Active decides whether
        // the buttons get a ticket's id or an empty one.
        pairButton.Setup(
            canBuy, detail.Price, single.PairPrice, detail.CurrencySprite, single.SingleButtonText, single.PairButtonText,
            overrideText: detail.IsLimitReached ? BoughtOut : "", isLimitShopRemain: detail.IsBuyRemain && invitationId != "",
            breachTicketId: breachTicket.Active ? single.BreachTicket.TicketId : "", Buy);
    }

    void UpdateCampEvent(StoreItemDetail detail, CampEventItemDetailInfo camp)
    {
        onBuy = camp.OnBuy;
        ShowFlavor(camp.DescriptionText);
        UpdateStock(stockInfo: null, isZoridoShop: false);
        exchangeButton.Node.Active = true;
        // Both must hold: the event's own condition and purchases left under the limit.
        exchangeButton.Interactable = camp.IsInteractable && detail.IsBuyRemain;
        exchangeCurrency.Sprite = detail.CurrencySprite;
        exchangeLabel.Text = $"x{detail.Price}";
    }

    void UpdateStock(StockInfo? stockInfo, bool isZoridoShop)
    {
        // The zorido shop doesn't show stockRoot, yet soldOut is still set for it. Null, as for a
        // camp event, counts as not sold out.
        stockRoot.Active = stockInfo is not null && !isZoridoShop;
        soldOut.Active = stockInfo?.IsSoldOut() == true;
        stockLabel.Node.Active = !soldOut.Active;
        stockLabel.Text = stockInfo?.StockStatus == StockStatus.InfiniteStock ? "制限なし" : $"あと<size=36>{stockInfo?.Stock}</size>個";
    }

    void ShowFlavor(string text)
    {
        flavorRoot.Active = text != "";
        flavorText.Text = text;
    }

    void ShowOk(string text, bool interactable)
    {
        okButton.Node.Active = true;
        okButton.Interactable = interactable;
        okText.Text = text;
    }

    void ShowBreachTicket(StoreItemDetail detail, BreachTicketOffer ticket)
    {
        // The offer appears only at a stock of exactly 0. Unlimited stock, which DetailOf passes
        // as -1, doesn't bring it up.
        breachTicket.Active = ticket.Show && detail.StoreStock == 0;
        if (breachTicket.Active) breachTicketIcon.ShowTicket(ticket.TicketId);
    }
}
