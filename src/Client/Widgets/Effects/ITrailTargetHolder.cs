namespace Varnel.Ostrel;

/// <summary>Knows where the things stand that trails start from.</summary>
public interface ITrailTargetHolder
{
    Vector2 GetTargetPosition(Canvas canvas, TrailTag tag);
}
