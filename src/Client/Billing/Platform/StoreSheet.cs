namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Platform;

/// <summary>The stand-in store's question before an order. It lies above the loading indicator, like a platform's own sheet.</summary>
[Screen(SubLayerType.StoreSheet, LayerType.System, LayerStyle.Sheet)]
public sealed class StoreSheet : AbstractSubLayer
{
    [FromTemplate] Label productLabel = null!;
    [FromTemplate] Label priceLabel = null!;
    [FromTemplate] Q7Button payButton = null!;
    [FromTemplate] Q7Button laterButton = null!;

    /// <summary>Closing it in any other way cancels.</summary>
    public async Task<Payment> AskAsync(StoreListing listing, CancellationToken token)
    {
        productLabel.Text = listing.Title;
        priceLabel.Text = Yen.Price(listing.Price);
        var payment = Payment.Cancelled;
        Offer(payButton, Payment.Paid);
        Offer(laterButton, Payment.Later);
        await WaitClosedAsync(token);
        return payment;

        void Offer(Q7Button button, Payment choice) => button.Clicked.Subscribe(_ =>
        {
            payment = choice;
            Close();
        }).AddTo(this);
    }
}
