/*
 * Passes each purchase call of the client to Charges inside world.Run, which supplies the acting
 * player's Call. A normal purchase takes a number, redeems the receipt and then reports
 * completion; a deferred one reports that it is pending in between.
 */
namespace Varnel.Ostrel.Server.Money;

using Grpc.Core;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Server.World;

/// <summary>The game's side of what is paid at the platform's store.</summary>
public sealed class InAppPurchaseService(World world) : InAppPurchase.InAppPurchaseBase
{
    public override Task<TakeChargeNoRes> TakeChargeNo(TakeChargeNoReq request, ServerCallContext context) =>
        world.Run(context, call => Charges.TakeNumber(call, request));

    public override Task<StartChargeRes> StartCharge(StartChargeReq request, ServerCallContext context) =>
        world.Run(context, call => Charges.Redeem(call, request));

    public override Task<StartChargeRes> SubscriptionRestore(SubscriptionRestoreReq request, ServerCallContext context) =>
        world.Run(context, call => Charges.Restore(call, request));

    /// <summary>
    /// The reply is the same whether or not the number matched a charge that could be held.
    /// </summary>
    public override Task<NoticePendingRes> NoticePurchasePending(NoticePendingReq request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            Charges.Hold(call, request.ChargeNoStr);
            return new NoticePendingRes();
        });

    public override Task<NoticeCompleteRes> NoticePurchaseComplete(NoticeCompleteReq request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // Only a credited charge can be completed. An unknown or unpaid number is ignored, and
            // the client still gets its normal reply.
            if (call.Find<Charge>(call.Me, request.ChargeNoStr) is { Answer: not null } charge) call.Edit(charge).IsComplete = true;
            return new NoticeCompleteRes();
        });
}
