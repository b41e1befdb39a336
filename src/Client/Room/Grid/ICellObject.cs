namespace Varnel.Ostrel.Room;

/// <summary>Something that stands on the floor's cells.</summary>
public interface ICellObject
{
    Vector2Int CellPosition { get; }
    Vector2Int Size { get; }
}
