namespace Varnel.Ostrel.Billing;

/// <summary>The journal's records, newest first.</summary>
[Serializable]
public sealed class BillingPurchaseParamList
{
    public List<BillingPurchaseParam> list = [];
}
