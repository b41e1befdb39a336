namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>The one argument of every scene that shows a result.</summary>
/// <param name="SkipAllAnim">The scene goes straight to the result.</param>
/// <param name="Finish">The scene calls it when the player has seen everything. It has no other way out.</param>
/// <param name="Ticket">Goes into the machine. Null for a coin.</param>
/// <param name="Pictures">The addresses of those in the album, first the one that is left at the end.</param>
public sealed record ResultParameter(
    AnimType AnimType, LotteryItems Items, bool SkipAllAnim, string BgImageUrl, Action Finish, IReadOnlyList<AdditiveAnim> AdditiveAnims,
    ItemRarity? Ticket = null, IReadOnlyList<string>? Pictures = null);
