namespace Varnel.Ostrel.Stores;

/// <summary>What some products cost together. The default stands for a store without a total.</summary>
/// <param name="DiscountRate">In percent.</param>
public readonly record struct StorePurchasePrice(int OriginPrice, int DistouncPrice, int DiscountRate, string? CurrencyUnit)
{
    public int Saving => OriginPrice - DistouncPrice;

    public string AddCurrencyText(int price) => $"{price}{CurrencyUnit}";
}
