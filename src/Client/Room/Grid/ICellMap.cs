namespace Varnel.Ostrel.Room;

/// <summary>The floor as those see it who send avatars and pets across it.</summary>
public interface ICellMap
{
    ICellObject? GetCellObject(int x, int y);

    /// <summary>The cell itself if it is walkable and accepted, else the front corner.</summary>
    Vector2Int SearchValidCell(Vector2Int centerCell, Func<int, int, bool> validator);

    /// <summary>A free cell near the centre; the range widens until one is found. On a full floor it is the centre.</summary>
    Vector2Int GetRandomValidCellWithinRange(Vector2Int center, int rangeX, int rangeY, Func<int, int, bool> validator);

    /// <summary>
    /// The cells left and right of a target, from which two avatars face each other. If there is no room for them, the nearest such pair.
    /// </summary>
    Vector2Int[] GetTargetAdjacentCells(Vector2Int centerCell, IReadOnlyCollection<ICellObject> excludeObjects);

    /// <summary>Way points after the start, more than <paramref name="accuracy"/> cells apart. Empty if there is no way.</summary>
    Vector2Int[] FindPath(Vector2Int start, Vector2Int goal, float accuracy);
}
