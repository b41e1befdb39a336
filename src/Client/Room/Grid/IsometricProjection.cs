namespace Varnel.Ostrel.Room;

/// <summary>Converts between cells and places in the room, and gives the drawing order of a place.</summary>
public static class IsometricProjection
{
    const int OrdersPerHalfCell = 10;

    /// <summary>Those of the cell map that was made last.</summary>
    public static CellSettings Settings { get; private set; } = null!;

    public static void UpdateSettings(CellSettings settings) => Settings = settings;

    /// <summary>The middle of a cell, in room units.</summary>
    public static Vector3 ToScreenSpace(Vector2Int cell) =>
        new(Settings.Origin + new Vector2(Settings.CellWidthHalf * (cell.X - cell.Y), Settings.CellHeightHalf * (cell.X + cell.Y)), 0);

    /// <summary>The far corner of a cell.</summary>
    public static Vector3 ToScreenSpaceDebugCell(Vector2Int cell) => ToScreenSpace(cell) + Vector3.UnitY * Settings.CellHeightHalf;

    public static Vector2Int ToIsometricSpace(Vector3 position)
    {
        var across = (position.X - Settings.Origin.X) / Settings.CellWidthHalf;
        var up = (position.Y - Settings.Origin.Y) / Settings.CellHeightHalf;
        return new((int)MathF.Round((up + across) / 2), (int)MathF.Round((up - across) / 2));
    }

    /// <summary>What stands lower is drawn in front.</summary>
    public static int CalculateOrderInLayer(Vector3 position) =>
        Settings.OrderInLayerEarth + (int)((Settings.PotMinY - position.Y) / Settings.CellHeightHalf * OrdersPerHalfCell);

    public static void SetOrderInLayerInChildren(Node node, string layerName, int orderInLayer)
    {
        foreach (var drawable in node.Below<Drawable>(sleeping: true))
        {
            drawable.SortLayer = layerName;
            drawable.Order = orderInLayer;
        }
    }
}
