namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;

/// <summary>A pass as the shop lists it.</summary>
public sealed class SubscriptionItem(SubscriptionProductInfo productInfo, ProductDetails details, bool buyStatus)
{
    public SubscriptionProductInfo ProductInfo => productInfo;
    public ProductDetails Details => details;

    /// <summary>The player holds it now.</summary>
    public bool BuyStatus { get; set; } = buyStatus;
}
