namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <param name="AdditiveAnims">Extra animations that the server has chosen for the draw's scene.</param>
/// <param name="Ticket">The ticket that has paid for the draw.</param>
/// <param name="Pictures">The addresses of pictures that belong on the scene.</param>
public sealed record LotteryResult(
    LotteryItems ItemResult, IReadOnlyList<AdditiveAnim>? AdditiveAnims = null, ItemRarity? Ticket = null,
    IReadOnlyList<string>? Pictures = null);
