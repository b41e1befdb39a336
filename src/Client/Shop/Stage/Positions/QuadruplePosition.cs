/*
 * Lays out four avatars, two for each of gachas A and B. The fashion layouts for A and B remember
 * which of their two models was centred, and the pot layout for A and B reads that memory, so its
 * answer depends on earlier calls.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Room;
using static FashionABAvorinSelectType;

/// <summary>With gachas A and B, the avatars 0 and 2 model A and the avatars 1 and 3 model B.</summary>
public sealed class QuadruplePosition(Position centre, Position[] pair, Vector2Int[] potCell)
    : ShopAvorinPosition(potCell, Right, Left, Right, Left)
{
    FashionABAvorinSelectType fashionAType, fashionBType;

    /// <summary>
    /// With index 1 the places shift by one: avatar 1 gets the centre, 2 and 3 follow in the wings
    /// of Room[1] and Room[2], and avatar 0 takes that of Room[3].
    /// </summary>
    public override Position[] GetFashionPosition(int offset, int currentSelectedAvorinIndex) =>
        InTurn(currentSelectedAvorinIndex, centre, Room[1].Aside(offset), Room[2].Aside(-offset), Room[3].Aside(offset));

    public override Position[] GetFashionAPosition(int offset, int currentSelectedAvorinIndex)
    {
        fashionAType = Checked(currentSelectedAvorinIndex, 4) < 2 ? One : Two;
        var places = GetFashionPosition(offset, 0);
        // When avatar 2 is shown, it trades with avatar 0, which waits in the wing of Room[2].
        return fashionAType == One ? places : [places[2], places[1], centre, places[3]];
    }

    public override Position[] GetFashionBPosition(int offset, int currentSelectedAvorinIndex)
    {
        fashionBType = Checked(currentSelectedAvorinIndex, 4) < 2 ? One : Two;
        Position first = Room[0].Aside(-offset), third = Room[2].Aside(-offset), waiting = Room[3].Aside(offset);
        return fashionBType == One ? [first, centre, third, waiting] : [first, waiting, third, centre];
    }

    public override Position[] GetPotPosition(int currentSelectedAvorinIndex, bool isContainFashionAB)
    {
        if (!isContainFashionAB) return InTurn(currentSelectedAvorinIndex, Room);

        var a = fashionAType == One ? 0 : 2;
        var b = fashionBType == One ? 1 : 3;
        // The remembered models get places 0 and 1, and their partners the places left free. With
        // a = 2 and b = 1 the result is Room[2], Room[1], Room[0], Room[3], so avatar 2 stands in
        // place 0 and avatar 0 in place 2.
        return [Room[a], Room[b], Room[2 - a], Room[4 - b]];
    }

    public override Position[] GetFashionPairPosition(int offset) => [pair[0], pair[1], pair[0].Aside(-offset), pair[1].Aside(offset)];
}
