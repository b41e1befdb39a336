namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;

/// <param name="Param">Null when the store has reported something that the journal doesn't know.</param>
/// <param name="Reply">What the server has credited, after a success.</param>
public sealed record BillingPurchaseStatus(PurchaseErrorCode Status, string Message, BillingPurchaseParam? Param, StartChargeRes? Reply = null);
