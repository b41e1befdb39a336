namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>What one button of the draw's confirmation offers.</summary>
/// <param name="Method">How it is paid, such as "zu".</param>
public sealed record ConfirmOffer(string Method, string Price, TurnType TurnType = TurnType.Single)
{
    static readonly Dictionary<CurrencyType, string> MethodWords = new()
    {
        [CurrencyType.Vozi] = "zu",
        [CurrencyType.Zorido] = "ziv",
        [CurrencyType.Ticket] = "チケット",
    };

    /// <summary>Struck through beside the price; null without a discount.</summary>
    public int? OriginalPrice { get; init; }
    public bool IsFree { get; init; }
    public bool HasPartition { get; init; }

    /// <summary>One of the seven is at least rare.</summary>
    public bool HasRareBonus { get; init; }
    public bool IsEnabled { get; init; } = true;

    public int Draws => TurnType == TurnType.Multi ? 7 : 1;

    /// <summary>One offer for each number of draws that the gacha sells. In the tutorial only seven can be chosen, for nothing.</summary>
    public static IEnumerable<ConfirmOffer> Of(CurrencyType category, Proto.Gacha.DetailInfo info, bool isTutorial)
    {
        IList<TurnType> turnTypes = info.TurnTypes.Count > 0 ? info.TurnTypes : [TurnType.Single];
        foreach (var turnType in turnTypes)
        {
            var isMulti = turnType == TurnType.Multi;
            var price = isTutorial && isMulti ? 0 : GachaModel.PriceOf(info, turnType);
            var offer = new ConfirmOffer(DrawWith(MethodWords.GetValueOrDefault(category, "")), $"{price}", turnType)
            {
                IsFree = isTutorial ? isMulti : price == 0,
                HasPartition = isTutorial || turnType != turnTypes[^1],
                HasRareBonus = isMulti && !info.IsNotRareFixed,
                IsEnabled = !isTutorial || isMulti,
            };
            yield return info.DiscountRate > 0 && !isTutorial ? offer with { OriginalPrice = info.OriginPrice * offer.Draws } : offer;
        }
    }

    public static string DrawWith(string word) => $"<size=33>{word}</size>\nでまわす";
}
