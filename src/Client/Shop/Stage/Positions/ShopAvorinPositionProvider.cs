/*
 * Keeps one layout object for each number of avatars and asks it for places according to the kind
 * of gacha. The layouts carry state, namely their offsets and the models shown last, and
 * ResetPosition drops it by building new objects. Store places come from a separate array and are
 * adjusted on copies.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Finds the layout for a kind of gacha and a number of avatars, and those of the stores.</summary>
public sealed class ShopAvorinPositionProvider
{
    const int FashionOffset = 3, PairOffset = 6;

    readonly Position[] pairPosition, shopAvorinPosition;
    /// <summary>
    /// Has no entry for None, so looking up a stage without avatars throws.
    /// </summary>
    readonly Dictionary<AvorinCountType, ShopAvorinPosition> positionByAvorinCount = [];

    public ShopAvorinPositionProvider(PotCellSet potCellSet, Position[] pairPosition, Position[] shopAvorinPosition)
    {
        this.pairPosition = pairPosition;
        this.shopAvorinPosition = shopAvorinPosition;
        ResetPosition(potCellSet);
    }

    /// <summary>Forgets all offsets, and who was shown last.</summary>
    public void ResetPosition(PotCellSet cells)
    {
        var centre = Position.OfCell(cells.PotSelectCell, AvorinDef.Direction.LEFT_DOWN);
        // The double layout below borrows its wings from this same object, so both must be rebuilt
        // together.
        var triple = new TriplePosition(centre, pairPosition, cells.PotTripleCell);
        positionByAvorinCount[AvorinCountType.Single] = new SinglePosition(cells.PotSingleCell);
        positionByAvorinCount[AvorinCountType.Double] = new DoublePosition(centre, triple, pairPosition, cells.PotDoubleCell);
        positionByAvorinCount[AvorinCountType.Triple] = triple;
        positionByAvorinCount[AvorinCountType.Quadruple] = new QuadruplePosition(centre, pairPosition, cells.PotQuadrupleCell);
    }

    /// <summary>Offsets add up.</summary>
    public void SetOffset(AvorinCountType countType, int yPosOffset) => positionByAvorinCount[countType].SetPotPositionOffset(yPosOffset);

    /// <summary>
    /// Each place in the answer belongs to the avatar with the same index. The index selects who is
    /// centred, though some layouts ignore it.
    /// </summary>
    public Position[] GetPositions(int currentAvorinIndex, GachaType gachaType, AvorinCountType countType, bool isContainFashionAB)
    {
        var set = positionByAvorinCount[countType];
        return gachaType switch
        {
            GachaType.Fashion => set.GetFashionPosition(FashionOffset, currentAvorinIndex),
            GachaType.FashionA => set.GetFashionAPosition(FashionOffset, currentAvorinIndex),
            GachaType.FashionB => set.GetFashionBPosition(FashionOffset, currentAvorinIndex),
            GachaType.Pot or GachaType.Mix or GachaType.PotA or GachaType.PotB =>
                set.GetPotPosition(currentAvorinIndex, isContainFashionAB),
            GachaType.FashionPair => set.GetFashionPairPosition(PairOffset),
            _ => throw new NotSupportedException($"The stage has no layout for {gachaType}"),
        };
    }

    /// <summary>While the second avatar tries things on, it takes the first one's place, which steps to the other side.</summary>
    public Position[] GetStorePosition(int currentAvorinIndex, float offsetY, float offsetScale, float time, bool isTryOn)
    {
        // Only the two store avatars can be selected here.
        if (currentAvorinIndex >= 2)
            throw new ArgumentException($"currentAvorinIndex = {currentAvorinIndex}：currentAvorinIndexは0または1であることを想定している");

        // Builds new places, so the configured ones keep their height, scale and time and repeated
        // calls don't add up.
        var places = Array.ConvertAll(shopAvorinPosition, place => place with
        {
            Place = place.Place + offsetY * Vector3.UnitY,
            Scale = place.Scale + offsetScale,
            Time = time,
        });
        if (currentAvorinIndex != 1 || !isTryOn) return places;

        // Avatar 0 gets place 1 mirrored across X = 0, and avatar 1 gets place 0. With place 1 at
        // X = 2, avatar 0 goes to X = -2.
        return [places[1] with { Place = places[1].Place * new Vector3(-1, 1, 1) }, places[0]];
    }
}
