/*
 * Keeps one end time per player and product, which Charges extends from receipts and which counts
 * as running while it lies ahead.
 */
namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>A subscription that a player has bought, under its product's id.</summary>
public sealed class Pass : Document
{
    public long Until { get; set; }

    public static IEnumerable<Pass> Running(Call call) => call.All<Pass>(call.Me).Where(pass => call.Now < pass.Until);

    public static void Extend(Call call, Receipt receipt)
    {
        var pass = call.Edit<Pass>(call.Me, receipt.ProductId);
        // Takes the later end instead of adding time, so applying a receipt twice changes nothing
        // and an older one can't shorten the pass.
        pass.Until = Math.Max(pass.Until, receipt.ExpireTime);
    }

    public static SubscriptionInfo Describe(Call call) => new()
    {
        Active = Running(call).Any(),
        ActiveInfoList = { Running(call).Select(pass => new SubscriptionActiveInfo { ProductId = pass.Id, ExpireTime = pass.Until }) },
        CanSubscriptionRecoveryEnergy = Cares.CanRecoverEnergy(call),
    };
}
