namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;

/// <summary>Where an avatar stands in the dress-up view, zoomed out and zoomed in.</summary>
public sealed class Position
{
    [FromTemplate] public Vector3 position;
    [FromTemplate] public Vector3 zoomPosition;
    [FromTemplate] public float scale = 1;

    /// <summary>Seconds that the move to this place takes.</summary>
    [FromTemplate] public float time;
    [FromTemplate] public AvorinDef.Direction direction;

    /// <summary>The avatar moves only in the second half of the zoom.</summary>
    public Vector3 GetPosition(float zoom) => Vector3.Lerp(position, zoomPosition, Math.Clamp((zoom - 0.5f) * 2, 0, 1));
}
