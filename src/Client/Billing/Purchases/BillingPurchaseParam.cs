namespace Varnel.Ostrel.Billing;

/// <summary>A purchase that has been begun and isn't settled with the server yet. Its fields are the journal's stored form.</summary>
[Serializable]
public sealed class BillingPurchaseParam
{
    public long appid;
    public long mid;
    public string currencyCode = "";
    public string chargeNoStr = "";
    public string receipt = "";

    /// <summary>The store's id; the server's is <see cref="q7ProductId"/>.</summary>
    public string productId = "";
    public long createUnixTime;
    public string scheduleId = "";
    public string shopId = "";
    public string q7ProductId = "";

    /// <summary>How often the store has reported it, or it was resumed.</summary>
    public int retryCount;
    public bool isRestore;

    /// <summary>For logs, so without the receipt.</summary>
    public override string ToString() => $"{productId} (mid {mid}, chargeNo {chargeNoStr}, retry {retryCount})";
}
