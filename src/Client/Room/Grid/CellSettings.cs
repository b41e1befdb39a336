namespace Varnel.Ostrel.Room;

/// <summary>The floor's grid: the size of a cell, where the grid lies in the room, and which cells can be walked on.</summary>
public sealed class CellSettings : Thing
{
    [FromTemplate] DataAsset validCellMap = null!;

    /// <summary>The grid's origin, in cells.</summary>
    [FromTemplate] float offsetX, offsetY;

    [FromTemplate] float cellWidth = 0.8f, cellHeight = 0.2f;

    public float CellWidth => cellWidth;
    public float CellHeight => cellHeight;
    public float CellWidthHalf => cellWidth / 2;
    public float CellHeightHalf => cellHeight / 2;

    /// <summary>The grid's origin in room units.</summary>
    public Vector2 Origin => new(cellWidth * offsetX, cellHeight * offsetY);

    /// <summary>The height at which things on the floor have the order <see cref="OrderInLayerEarth"/>.</summary>
    [FromTemplate] public float PotMinY { get; private set; } = 1.2f;

    [FromTemplate] public int OrderInLayerEarth { get; private set; } = 20;

    public bool[,] ValidCells => field ??= GetValidCells(validCellMap.Text);
    public int MapWidth => ValidCells.GetLength(0);
    public int MapHeight => ValidCells.GetLength(1);

    public bool IsValidCell(int x, int y) => x >= 0 && y >= 0 && x < MapWidth && y < MapHeight && ValidCells[x, y];

    /// <summary>Reads a comma-separated table that shows the grid from its far corner. A 1 marks a walkable cell.</summary>
    public static bool[,] GetValidCells(string table)
    {
        var lines = table.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0) throw new InvalidDataException("The table of cells is empty");

        var width = lines[0].Split(',').Length;
        var cells = new bool[width, lines.Length];
        foreach (var (row, line) in lines.Index())
        {
            var fields = line.Split(',', StringSplitOptions.RemoveEmptyEntries);
            if (fields.Length < width) throw new InvalidDataException($"Row {row + 1} of the table of cells has fewer than {width} fields");
            for (var column = 0; column < width; column++)
                cells[width - 1 - column, lines.Length - 1 - row] = int.TryParse(fields[column], out var value) && value == 1;
        }
        return cells;
    }
}
