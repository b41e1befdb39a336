namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>The odds of one gacha or bag.</summary>
/// <param name="ParamList">The rows by rarity, the rarest first.</param>
public sealed record RatioList(string Title, GachaType GachaType, ILookup<ItemRarity, RatioParam> ParamList, Term?[] RatioChangeTerms);
