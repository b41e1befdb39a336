/*
 * Lays out two avatars, where the selected one takes the centre and the other waits in a wing
 * borrowed from the triple layout. The wings are read from triple.Room at each call, so an offset
 * given to the triple layout moves them too, while this layout's own offset moves only its pot
 * places.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Room;

/// <param name="triple">Lends its outer places as the wings.</param>
public sealed class DoublePosition(Position centre, TriplePosition triple, Position[] pair, Vector2Int[] potCell)
    : ShopAvorinPosition(potCell, Right, Left)
{
    /// <summary>
    /// Index 0 gives the A layout and index 1 the B layout; those two ignore the index handed to
    /// them, since each has a fixed avatar in the centre.
    /// </summary>
    public override Position[] GetFashionPosition(int offset, int currentSelectedAvorinIndex) =>
        Checked(currentSelectedAvorinIndex, 2) == 0 ? GetFashionAPosition(offset, 0) : GetFashionBPosition(offset, 1);

    public override Position[] GetFashionAPosition(int offset, int currentSelectedAvorinIndex) => [centre, triple.Room[2].Aside(offset)];

    public override Position[] GetFashionBPosition(int offset, int currentSelectedAvorinIndex) => [triple.Room[1].Aside(-offset), centre];

    public override Position[] GetPotPosition(int currentSelectedAvorinIndex, bool isContainFashionAB) => Room;

    public override Position[] GetFashionPairPosition(int offset) => pair;
}
