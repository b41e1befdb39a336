namespace Varnel.Ostrel.Room;

/// <summary>A floor for a scene that only has to report moves to it.</summary>
public sealed class MapEnvironment(CellSettings settings)
{
    public CellMap Map { get; } = new(settings);

    public void ChangeCellObjectPosition(ICellObject obj) => Map.SetCellObject(obj);
}
