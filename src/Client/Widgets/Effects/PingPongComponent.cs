/*
 * Swings the box between its first height and one shifted by value while enabled.
 */
namespace Varnel.Ostrel;

/// <summary>Moves its box up and down.</summary>
public sealed class PingPongComponent : Component
{
    [FromTemplate] float value = 10;
    [FromTemplate] double duration = 0.5;

    Vector2 startPosition;

    protected override void OnCreate() => startPosition = Box.Shift;

    protected override void OnEnable()
    {
        // Disabling can stop the motion midway, so each run starts again from the noted place.
        Box.Shift = startPosition;
        Box.TweenShiftY(startPosition.Y + value, duration).Yoyo();
    }

    protected override void OnDisable() => Tween.Kill(Box);
}
