namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Room;

/// <summary>
/// The layouts for one number of avatars. Each answers one place for each avatar, in their order. Fashion layouts put one into the
/// centre and the others <c>offset</c> to the side, out of the camera's view.
/// </summary>
public abstract class ShopAvorinPosition
{
    protected const AvorinDef.Direction Left = AvorinDef.Direction.LEFT_DOWN, Right = AvorinDef.Direction.RIGHT_DOWN;

    protected ShopAvorinPosition(Vector2Int[] potCell, params AvorinDef.Direction[] directions)
    {
        if (potCell.Length != directions.Length)
            throw new ArgumentException($"potCellは{directions.Length}つのデータを含む配列を想定している");
        Room = [.. potCell.Zip(directions, Position.OfCell)];
    }

    /// <summary>The places in the room.</summary>
    public Position[] Room { get; private set; }

    public abstract Position[] GetFashionPosition(int offset, int currentSelectedAvorinIndex);

    public abstract Position[] GetFashionAPosition(int offset, int currentSelectedAvorinIndex);

    public abstract Position[] GetFashionBPosition(int offset, int currentSelectedAvorinIndex);

    public abstract Position[] GetPotPosition(int currentSelectedAvorinIndex, bool isContainFashionAB);

    public abstract Position[] GetFashionPairPosition(int offset);

    /// <summary>Moves the places in the room straight up by so many cells.</summary>
    public void SetPotPositionOffset(int yOffset) =>
        Room = Array.ConvertAll(Room, place => Position.OfCell(place.CellPosition + new Vector2Int(yOffset, yOffset), place.Direction));

    /// <summary>The avatar <paramref name="first"/> takes the first place, and the others follow in turn.</summary>
    protected static Position[] InTurn(int first, params Position[] places) =>
        [.. places[^Checked(first, places.Length)..], .. places[..^first]];

    protected static int Checked(int index, int count) =>
        index >= 0 && index < count ? index : throw new NotSupportedException($"There is no avatar {index} among {count}");
}
