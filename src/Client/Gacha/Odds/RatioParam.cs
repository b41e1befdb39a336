namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One row of the odds: an item, or a pair that comes together.</summary>
/// <param name="Have">How many of each the player holds.</param>
/// <param name="Ratio">In percent, as the server writes it; empty for a row without odds.</param>
/// <param name="ChangeRatio">What holds during one of the terms; empty if the same.</param>
public sealed record RatioParam(ClientItemMst[] Master, int[] Have, string Ratio, string ChangeRatio, Term?[] RatioChangeTerms);
