/*
 * Lays out three avatars, with one in the centre and two in the wings for fashion, or all three in
 * the room for pots. GetFashionAPosition records its choice in fashionAType, and GetPotPosition
 * reads it when gachas A and B are both present, so the order of these calls matters.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Room;

/// <summary>With gachas A and B, the avatars 0 and 2 model A and avatar 1 models B.</summary>
public sealed class TriplePosition(Position centre, Position[] pair, Vector2Int[] potCell) : ShopAvorinPosition(potCell, Right, Right, Left)
{
    FashionABAvorinSelectType fashionAType;

    public override Position[] GetFashionPosition(int offset, int currentSelectedAvorinIndex) =>
        InTurn(currentSelectedAvorinIndex, centre, Room[1].Aside(-offset), Room[2].Aside(offset));

    public override Position[] GetFashionAPosition(int offset, int currentSelectedAvorinIndex)
    {
        var isLast = Checked(currentSelectedAvorinIndex, 3) == 2;
        fashionAType = isLast ? FashionABAvorinSelectType.One : FashionABAvorinSelectType.Two;
        return GetFashionPosition(offset, isLast ? 2 : 0);
    }

    /// <summary>
    /// The index is ignored, because avatar 1 is the only model of B and so holds the centre.
    /// </summary>
    public override Position[] GetFashionBPosition(int offset, int currentSelectedAvorinIndex) =>
        [Room[1].Aside(-offset), centre, Room[2].Aside(offset)];

    public override Position[] GetPotPosition(int currentSelectedAvorinIndex, bool isContainFashionAB)
    {
        // Without gachas A and B the selected avatar takes place 0. With index 1 the result is
        // Room[2], Room[0], Room[1].
        if (!isContainFashionAB) return InTurn(currentSelectedAvorinIndex, Room);

        return fashionAType == FashionABAvorinSelectType.One ? Room : [Room[1], Room[0], Room[2]];
    }

    /// <summary>
    /// The first two form the pair; the third waits to the side of the first.
    /// </summary>
    public override Position[] GetFashionPairPosition(int offset) => [pair[0], pair[1], pair[0].Aside(-offset)];
}
