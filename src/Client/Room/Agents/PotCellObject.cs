namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>A room object that moves over the floor. However it is moved, its cell and its drawing order follow.</summary>
public class PotCellObject : PotObject, ICellObject
{
    readonly Signal<ICellObject> moved = new();
    Vector3? lastPosition;

    public Vector2Int CellPosition { get; private set; }
    public Vector2Int Size { get; private set; }

    /// <summary>Reports each new cell.</summary>
    public Observable<ICellObject> UpdatePositionObservable => moved;

    public void Setup(IUpdateRenderOrder renderOrder, ItemType itemType, Vector2Int position, Vector2Int size)
    {
        Size = size;
        Setup(itemType, "", renderOrder);
        SetCellPosition(position, force: false);
    }

    /// <param name="force">Reports the cell even if it is the same.</param>
    public void SetCellPosition(Vector2Int cell, bool force)
    {
        Node.WorldPosition = IsometricProjection.ToScreenSpace(cell);
        UpdateCellPosition(cell, force);
    }

    public void SetPosition(Vector3 position)
    {
        Node.WorldPosition = position;
        UpdateCellPosition(IsometricProjection.ToIsometricSpace(position), force: false);
    }

    protected override void OnUpdate()
    {
        if (lastPosition is { } last && last != Node.WorldPosition) SetPosition(Node.WorldPosition);
    }

    void UpdateCellPosition(Vector2Int cell, bool force)
    {
        lastPosition = Node.WorldPosition;
        SortOrder = IsometricProjection.CalculateOrderInLayer(Node.WorldPosition);
        if (cell == CellPosition && !force) return;

        CellPosition = cell;
        moved.Raise(this);
    }
}
