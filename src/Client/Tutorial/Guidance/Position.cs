namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Avatar;

/// <summary>Where a camera or an avatar stands in a guided scene, from afar and zoomed in.</summary>
public struct Position
{
    [FromTemplate] public Vector3 Place { get; set; }
    [FromTemplate] public Vector3 ZoomPosition { get; set; }
    [FromTemplate] public float Scale { get; set; }
    [FromTemplate] public float Time { get; set; }
    [FromTemplate] public AvorinDef.Direction Direction { get; set; }

    /// <summary>Moves from one to the other while the zoom goes from 0.5 to 1.</summary>
    public readonly Vector3 GetPosition(float zoom) => Vector3.Lerp(Place, ZoomPosition, Math.Clamp((zoom - 0.5f) * 2, 0, 1));
}
