namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Room;

/// <summary>Where an avatar stands on a stage, from afar and zoomed in, and how it gets there.</summary>
public sealed record Position
{
    /// <summary>The room's cell, for places that were made from one.</summary>
    public Vector2Int CellPosition { get; init; }

    [FromTemplate] public Vector3 Place { get; init; }
    [FromTemplate] public Vector3 ZoomPosition { get; init; }
    [FromTemplate] public float Scale { get; init; } = 1;

    /// <summary>Seconds that the move to this place takes.</summary>
    [FromTemplate] public float Time { get; init; } = 0.6f;

    [FromTemplate] public AvorinDef.Direction Direction { get; init; }

    public static Position OfCell(Vector2Int cell, AvorinDef.Direction direction) => new()
    {
        CellPosition = cell,
        Place = IsometricProjection.ToScreenSpace(cell),
        Scale = AvorinCreator.AvorinDefaultScale,
        Direction = direction,
    };

    /// <summary>A place so far to the right.</summary>
    public Position Aside(float offset) => new() { Place = Place + offset * Vector3.UnitX, Scale = Scale, Direction = Direction };

    /// <summary>The avatar moves only in the second half of the zoom.</summary>
    public Vector3 GetPosition(float zoom) => Vector3.Lerp(Place, ZoomPosition, Math.Clamp((zoom - 0.5f) * 2, 0, 1));
}
