/*
 * ShopAvorinController stamps these onto places before a move; moves that aren't stamped run for
 * the time already held by each place.
 */
namespace Varnel.Ostrel.Shop;

/// <summary>The seconds that the stage's moves take.</summary>
public sealed class MoveTime
{
    [FromTemplate] public float DefaultTime { get; init; }
    [FromTemplate] public float ForDouble { get; init; }
    [FromTemplate] public float ForFashionAB { get; init; }
    [FromTemplate] public float ForStore { get; init; }
    [FromTemplate] public float ForMixTripleZoom { get; init; }
}
