namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Gacha;

/// <param name="AdditiveAnims">Extra animations that the server has chosen for the draw's scene.</param>
public sealed record LotteryResult(LotteryItems ItemResult, IReadOnlyList<AdditiveAnim>? AdditiveAnims = null);
