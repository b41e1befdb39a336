/*
 * Holds a product's regular and introductory price, where an introductory price of 0 means that
 * none applies.
 */
namespace Varnel.Ostrel.Billing;

/// <summary>A product's price in yen.</summary>
public sealed record ProductDetails(string ProductId, int Price, int IntroductoryPrice = 0)
{
    public bool IsActiveIntroductory => IntroductoryPrice > 0;
    public int CurrentPrice => IsActiveIntroductory ? IntroductoryPrice : Price;
}
