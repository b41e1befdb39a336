/*
 * Lays out a lone avatar, for whom neither the selected index nor the sideways offset matters.
 * Fashion layouts use the fixed centre, while pot and pair layouts use Room.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Room;

public sealed class SinglePosition(Vector2Int potCell) : ShopAvorinPosition([potCell], Left)
{
    /// <summary>
    /// Computed once from the cell, so SetPotPositionOffset moves Room but leaves this place where
    /// it is.
    /// </summary>
    readonly Position centre = Position.OfCell(potCell, Left);

    public override Position[] GetFashionPosition(int offset, int currentSelectedAvorinIndex) => [centre];

    public override Position[] GetFashionAPosition(int offset, int currentSelectedAvorinIndex) => [centre];

    public override Position[] GetFashionBPosition(int offset, int currentSelectedAvorinIndex) => [centre];

    public override Position[] GetPotPosition(int currentSelectedAvorinIndex, bool isContainFashionAB) => Room;

    public override Position[] GetFashionPairPosition(int offset) => Room;
}
