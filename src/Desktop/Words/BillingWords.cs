/*
 * Buys products for the player without a real payment and checks the resulting records. Bought
 * takes each product through Buy's whole chain on the server, settled compares the counts of
 * orders with those expected, and unsubscribe deletes the running passes.
 */
namespace Desktop;

using Engine;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.World;

/// <summary>Words about what is bought for money.</summary>
static class BillingWords
{
    const int Adult = 3;

    [Word("bought", Reloads = true)]
    static void Bought(Drive drive, string products)
    {
        var device = Device.Id;
        drive.AsPlayer(call =>
        {
            foreach (var product in products.Split(' ')) Buy(call, device, product);
        });
    }

    /// <summary>
    /// ToList takes a snapshot first, so that deleting doesn't disturb the enumeration.
    /// </summary>
    [Word("unsubscribe", Reloads = true)]
    static void Unsubscribe(Drive drive, string rest) => drive.AsPlayer(call => Pass.Running(call).ToList().ForEach(call.Delete));

    /// <summary>
    /// Expects "ORDERS CONFIRMED CREDITED", such as "3 2 2". A single number stands for all three:
    /// "3" is compared as "3 3 3".
    /// </summary>
    [Word("settled")]
    static void Settled(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var orders = call.All<StoreOrder>(0);
        var (confirmed, credited) = (orders.Count(order => order.IsConfirmed), Charge.Credited(call).Count());
        if ($"{orders.Count} {confirmed} {credited}" != (rest.Contains(' ') ? rest : $"{rest} {rest} {rest}"))
            throw new InvalidOperationException($"{orders.Count} orders are paid, {confirmed} confirmed and {credited} credited");
    });

    /// <summary>
    /// The order of steps matters: redeeming needs both the charge number and the receipt of the
    /// placed order, and confirming comes last. A refused number throws before any order is placed.
    /// </summary>
    static void Buy(Call call, string device, string product)
    {
        var number = Charges.TakeNumber(call, new TakeChargeNoReq { ProductId = product, AgeType = Adult });
        if (number.ErrorInfo is { } error) throw new InvalidOperationException(error.ErrorMsg);

        var order = PlatformStore.Place(call, device, new() { ProductId = product, Buyer = Charges.BuyerOf(call), Payment = Payment.Paid });
        Charges.Redeem(call, new StartChargeReq { ChargeNoStr = number.ChargeNoStr, ProductId = product, PurchaseReceipt = order.Receipt });
        PlatformStore.Confirm(call, device, order.Id);
    }
}
