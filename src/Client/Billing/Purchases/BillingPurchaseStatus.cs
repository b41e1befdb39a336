namespace Varnel.Ostrel.Billing;

/// <param name="Param">Null when the store has reported something that the journal doesn't know.</param>
public sealed record BillingPurchaseStatus(PurchaseErrorCode Status, string Message, BillingPurchaseParam? Param);
