namespace Varnel.Ostrel.Billing;

/// <summary>The journal's records, newest first.</summary>
public sealed class BillingPurchaseParamList
{
    public List<BillingPurchaseParam> list = [];
}
