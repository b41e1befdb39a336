namespace Varnel.Ostrel.Billing;

/// <summary>The prices in a product's JSON at the iOS store.</summary>
public sealed class AppleProductDetailJson
{
    public string localizedPrice = "";
    public string introductoryPrice = "";
}
