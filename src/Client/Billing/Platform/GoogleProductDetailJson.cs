namespace Varnel.Ostrel.Billing;

/// <summary>The prices in a product's JSON at the Android store.</summary>
public sealed class GoogleProductDetailJson
{
    public string price = "";
    public string introductoryPrice = "";
}
