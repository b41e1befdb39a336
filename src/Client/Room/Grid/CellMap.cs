/*
 * Keeps the floor as an array for lookup by place and a list for scans and random picks, both
 * holding the same cells. SetCellObject records occupants; the random picks skip their cells,
 * while FindPath may cross them at a higher cost. Lookups go through At, so a place that is off
 * the grid or not walkable reads as null. The static IsValidCell asks the settings shared through
 * IsometricProjection, which each new map replaces. A path search marks the map's own cells, so
 * two searches on one map must not overlap.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>The walkable cells of one room, and who stands on them.</summary>
public sealed class CellMap : ICellMap
{
    const int TriesPerRange = 4;

    static readonly Vector2Int[] sides = [new(-1, 1), new(1, -1)];
    static readonly Vector2Int[] diagonals = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    readonly Cell?[,] map;

    /// <summary>Row by row, from the front.</summary>
    readonly List<Cell> cells = [];

    /// <summary>Also makes the settings those of <see cref="IsometricProjection"/>.</summary>
    public CellMap(CellSettings settings)
    {
        IsometricProjection.UpdateSettings(settings);
        map = new Cell[settings.MapWidth, settings.MapHeight];
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                if (settings.IsValidCell(x, y)) cells.Add(map[x, y] = new(new(x, y), cost: 1));
    }

    int Width => map.GetLength(0);
    int Height => map.GetLength(1);
    Vector2Int Middle => new(Width / 2, Height / 2);

    public static bool IsValidCell(int x, int y) => IsometricProjection.Settings.IsValidCell(x, y);

    public static bool IsValidCell(Vector2Int cell) => IsValidCell(cell.X, cell.Y);

    public ICellObject? GetCellObject(int x, int y) => At(new(x, y))?.PotCellObject;

    /// <summary>Records where an object stands now. It takes no cell from another one.</summary>
    public void SetCellObject(ICellObject obj)
    {
        // Frees the cells it covered before; otherwise a moved object would hold both places.
        foreach (var cell in cells)
            if (cell.PotCellObject == obj) cell.PotCellObject = null;

        // A size of zero counts as one cell; a size of (2, 1) at (3, 4) covers (3, 4) and (4, 4).
        var size = obj.Size == default ? Vector2Int.One : obj.Size;
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y; y++)
                if (At(obj.CellPosition + new Vector2Int(x, y)) is { } cell) cell.PotCellObject ??= obj;
    }

    /// <summary>An object comes once for each cell that it covers.</summary>
    public IEnumerable<ICellObject> FindCellObjects(ItemType itemType) =>
        cells.Select(cell => cell.PotCellObject).OfType<ICellObject>().Where(obj => obj is IPotObject item && item.ItemType == itemType);

    /// <summary>
    /// Tests this one cell; if it fails, the result is (0, 0).
    /// </summary>
    public Vector2Int SearchValidCell(Vector2Int centerCell, Func<int, int, bool> validator) =>
        At(centerCell) is not null && validator(centerCell.X, centerCell.Y) ? centerCell : default;

    public Vector2Int[] GetTargetAdjacentCells(Vector2Int centerCell, IReadOnlyCollection<ICellObject> excludeObjects)
    {
        // Only the two sides must be free, not the middle between them. If no place fits,
        // centerCell is taken with its sides unchecked; this also keeps MinBy from meeting an
        // empty sequence, on which it would throw.
        var center = cells.Select(cell => cell.Position)
            .Where(place => sides.All(side => CanStand(place + side)))
            .DefaultIfEmpty(centerCell)
            .MinBy(place => Vector2Int.Distance(place, centerCell));
        // A center of (5, 5) gives (4, 6) and (6, 4).
        return [center + sides[0], center + sides[1]];

        bool CanStand(Vector2Int place) => At(place) is { } cell && (cell.PotCellObject is not { } other || excludeObjects.Contains(other));
    }

    /// <summary>Any free cell; the middle of a full floor.</summary>
    public Vector2Int GetRandomValidCell(Func<int, int, bool> validator) => AnyFreeCell(validator) ?? Middle;

    public Vector2Int GetRandomValidCellWithinRange(Vector2Int center, int rangeX, int rangeY, Func<int, int, bool> validator)
    {
        // Widens by one cell after four failed tries: on a floor of 10 by 10, a range of 6 gets 20
        // tries before the whole floor is listed.
        for (; rangeX <= Width || rangeY <= Height; rangeX++, rangeY++)
        {
            for (var i = 0; i < TriesPerRange; i++)
            {
                var place = center + new Vector2Int(Dice.Next(-rangeX, rangeX), Dice.Next(-rangeY, rangeY));
                if (IsFree(At(place), validator)) return place;
            }
        }
        return AnyFreeCell(validator) ?? center;
    }

    public Vector2Int[] FindPath(Vector2Int start, Vector2Int goal, float accuracy)
    {
        Vector2Int from = GetNearCell(start), to = GetNearCell(goal);
        if (from == to) return from == start ? [] : [to];  // a walk that was cut short may have ended beside the floor

        foreach (var cell in cells) cell.Status = AstarNodeStatus.None;
        var path = PathFinder.FindPath(
            new Cell(from), new Cell(to), GetAdjacentNodes, (a, b) => Vector2Int.Distance(a.Position, b.Position));
        // Also guards path[0] below against an empty path.
        if (path.Count <= 2) return [.. path.Select(cell => cell.Position)];

        // Keeps a place once it is more than accuracy away from the last kept one: with 3, a
        // straight path from 0 to 9 becomes 0, 4, 8, 9.
        List<Vector2Int> thinned = [path[0].Position];
        foreach (var cell in path)
            if (Vector2Int.Distance(cell.Position, thinned[^1]) > accuracy) thinned.Add(cell.Position);
        return [.. thinned, path[^1].Position];
    }

    /// <summary>The cell itself if it is walkable, else the nearest one on its diagonals, else the middle of the floor.</summary>
    public Vector2Int GetNearCell(Vector2Int cell)
    {
        // Distance 0 tests the cell itself; from (3, 3) the next are (4, 4), (4, 2), (2, 4) and
        // (2, 2), and the first walkable one wins.
        for (var distance = 0; distance < Width; distance++)
            foreach (var way in diagonals)
                if (At(cell + new Vector2Int(way.X * distance, way.Y * distance)) is { } near) return near.Position;
        return Middle;
    }

    /// <summary>
    /// Occupied cells are among them, as a higher cost, not a gap, keeps ways off them.
    /// </summary>
    IEnumerable<Cell> GetAdjacentNodes(Cell node)
    {
        for (var y = -1; y <= 1; y++)
            for (var x = -1; x <= 1; x++)
                if (At(node.Position + new Vector2Int(x, y)) is { } cell) yield return cell;
    }

    Vector2Int? AnyFreeCell(Func<int, int, bool> validator) =>
        cells.FindAll(cell => IsFree(cell, validator)) is { Count: > 0 } free ? free[Dice.Next(0, free.Count)].Position : null;

    static bool IsFree(Cell? cell, Func<int, int, bool> validator) =>
        cell is { PotCellObject: null } && validator(cell.Position.X, cell.Position.Y);

    Cell? At(Vector2Int place) => place.X >= 0 && place.Y >= 0 && place.X < Width && place.Y < Height ? map[place.X, place.Y] : null;
}
