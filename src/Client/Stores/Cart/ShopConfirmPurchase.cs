/*
 * Shows what is about to be bought and reports the player's answer through callbacks; the purchase
 * itself happens elsewhere. Setup stores the callbacks and the ticket count, then hands over to
 * UpdateList, which can be called again whenever the cart changes and rebuilds rows, button state,
 * totals and gauge together. Lines fall into three sections: products in stock, sold-out ones that
 * a ticket buys, and sold-out ones that are gone. The price arrives ready-made and is kept in
 * currentPrice, which the rows, the totals and the buy button read.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto.Store;

/// <summary>The cart before paying: its lines, the total and the way to the next discount. Buying doesn't close it.</summary>
[Screen(SubLayerType.ShopConfirmPurchase, LayerType.Middle, LayerStyle.Page)]
public sealed class ShopConfirmPurchase : AbstractSubLayer
{
    [FromTemplate] Q7Button purchaseButton = null!, transactionButton = null!;
    [FromTemplate] Label purchaseLabel = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] Node caution = null!;

    /// <summary>Each holds its heading, and then its rows.</summary>
    [FromTemplate] Node soldoutSection = null!, breachSection = null!, productSection = null!;

    [FromTemplate] ShopPurchaseItem rowTemplate = null!;
    [FromTemplate] Label countLabel = null!, originPriceLabel = null!, discountRateLabel = null!, priceLabel = null!;
    [FromTemplate] Label calcTicketLabel = null!, totalTicketLabel = null!;
    [FromTemplate] ShopDiscountGauge discountRoot = null!;

    readonly List<ShopPurchaseItem> rows = [];
    /// <summary>
    /// Holds one ticket subscription at a time: assigning a new one in UpdateList disposes the one
    /// before, so an old list's ticket need can't set the button any more.
    /// </summary>
    readonly SerialDisposable counting = new();
    StorePurchasePrice currentPrice;
    Observable<int> ticketProperty = Observable.Return(0);
    Action<string>? onRemove;
    Action<bool, int>? onPurchase;

    public Observable<ExternalUrlPage> OpenWebObservable => transactionButton.Clicked.Select(_ => ExternalUrlPage.Transaction);

    /// <param name="soldoutProducts">Those that a ticket buys, and those without one, which have left the cart.</param>
    /// <param name="ticketProperty">The player's breach tickets.</param>
    /// <param name="onPurchase">Takes whether to buy, and for how much.</param>
    public void Setup(
        StorePurchaseItem[] products, StorePurchaseItem[] soldoutProducts, StorePurchasePrice price, IReadOnlyList<DiscountInfo> discounts,
        Observable<int> ticketProperty, Action<string> onRemove, Action<bool, int> onPurchase)
    {
        // These fields must be set before UpdateList runs, because it subscribes to ticketProperty
        // at once.
        this.ticketProperty = ticketProperty;
        this.onRemove = onRemove;
        this.onPurchase = onPurchase;
        UpdateList(products, soldoutProducts, price, discounts);
    }

    public void UpdateList(
        StorePurchaseItem[] products, StorePurchaseItem[] soldoutProducts, StorePurchasePrice price, IReadOnlyList<DiscountInfo> discounts)
    {
        // Set first, since AddProducts and ShowPrice below take the currency text from this field.
        currentPrice = price;
        var tickets = soldoutProducts.Count(line => line.UseBreachTicket);
        // Sold-out lines without a ticket don't count. With three products in stock and two
        // sold-out lines, one of them with a ticket, tickets is 1 and count is 4.
        var count = products.Length + tickets;
        purchaseLabel.Text = tickets > 0 ? "zuとおとりおき券\n<size=22>を使用して購入する</size>" : "購入する";

        // More tickets may be bought meanwhile. Fewer mean that this purchase has used them.
        counting.Disposable = ticketProperty.Scan(Math.Max).Subscribe(held =>
        {
            // held is the highest number seen since this list was shown. If two tickets are needed
            // and the player has one, the button is off and the caution shows; buying another
            // makes held 2 and turns both around. When the purchase then uses them up, held stays
            // 2 and no caution appears.
            purchaseButton.Interactable = count > 0 && held >= tickets;
            caution.Active = held < tickets;
        });

        // The old rows are destroyed before new ones are spawned, or the sections would show both
        // lists.
        foreach (var row in rows) row.Node.Destroy();
        rows.Clear();
        AddProducts(soldoutSection, soldoutProducts.Where(line => !line.UseBreachTicket), isSoldout: true);
        AddProducts(breachSection, soldoutProducts.Where(line => line.UseBreachTicket), isSoldout: true);
        AddProducts(productSection, products, isSoldout: false);
        scrollRect.Content.Shift = scrollRect.Content.Shift with { Y = 0 };

        ShowPrice(count, tickets);
        // Without discounts the gauge must not be set up, as it reads the last entry of the list.
        // Its node and the saving are hidden instead.
        discountRateLabel.Node.Parent!.Active = discountRoot.Node.Active = discounts.Count > 0;
        if (discounts.Count > 0) discountRoot.Setup(discounts, count, price.DiscountRate, showBar: products.Length > 0);
    }

    protected override Task OnOpen()
    {
        counting.AddTo(this);
        // Subscribed once, yet the callback and the price are read at the click, so a later
        // UpdateList changes what is reported.
        purchaseButton.Clicked.Subscribe(_ => onPurchase?.Invoke(true, currentPrice.DistouncPrice)).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        if (!IsStill) return;

        // Going back closes the screen and reports false with price 0, whereas the buy button
        // leaves it open.
        Close();
        onPurchase?.Invoke(false, 0);
    }

    void AddProducts(Node section, IEnumerable<StorePurchaseItem> lines, bool isSoldout)
    {
        // Ordinal order by product id keeps a row's place the same on each rebuild, whatever order
        // the lines come in.
        var sorted = lines.OrderBy(line => line.ProductId, StringComparer.Ordinal).ToList();
        section.Active = sorted.Count > 0;
        foreach (var (index, line) in sorted.Index())
        {
            var row = rowTemplate.Spawn(section);
            // Only a sold-out line without a ticket is gone. The last row of a section gets no
            // separator.
            row.Setup(
                line, currentPrice.AddCurrencyText(line.Price), isGone: isSoldout && !line.UseBreachTicket,
                separate: index < sorted.Count - 1, id => onRemove?.Invoke(id));
            rows.Add(row);
        }
    }

    void ShowPrice(int count, int tickets)
    {
        var price = currentPrice;
        countLabel.Text = $"{count}点";
        originPriceLabel.Text = price.AddCurrencyText(price.OriginPrice);
        priceLabel.Text = price.AddCurrencyText(price.DistouncPrice);
        // The minus sign appears only with a rate above zero, so an undiscounted cart shows its
        // saving without a sign, followed by (0%).
        discountRateLabel.Text = $"{(price.DiscountRate > 0 ? "-" : "")}{price.AddCurrencyText(price.Saving)}({price.DiscountRate}%)";
        foreach (var label in new[] { calcTicketLabel, totalTicketLabel })
        {
            label.Text = $"おとりおき券{tickets}枚";
            label.Node.Parent!.Active = tickets > 0;
        }
    }
}
