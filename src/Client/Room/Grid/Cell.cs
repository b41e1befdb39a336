namespace Varnel.Ostrel.Room;

/// <summary>A cell of the floor. An occupied one can still be crossed, but ways avoid it.</summary>
public sealed class Cell(Vector2Int position, float cost = 0) : IAstarNode
{
    const float OccupiedCost = 10;

    public Vector2Int Position => position;
    public ICellObject? PotCellObject { get; set; }

    public float Cost => PotCellObject is null ? cost : OccupiedCost;
    public float GScore { get; set; }
    public float HCost { get; set; }
    public AstarNodeStatus Status { get; set; }
    public IAstarNode? Parent { get; set; }

    public bool IsValidAndEmpty() => PotCellObject is null && CellMap.IsValidCell(position.X, position.Y);

    public bool Equals(IAstarNode? other) => other is Cell cell && cell.Position == position;

    public override string ToString() => position.ToString();
}
