/*
 * Copies the target's size into its own box on every update, for as long as the target lives.
 */
namespace Varnel.Ostrel;

/// <summary>Keeps its box as wide or high as another.</summary>
public sealed class SizeFollower : Component
{
    [FromTemplate] Type followType;
    [FromTemplate] Box target = null!;

    public enum Type { None, X, Y, All }

    protected override void OnUpdate()
    {
        if (followType == Type.None || target.Live() == null) return;

        var (size, own) = (target.Rect.Size, Box.Grow);
        // The axis that isn't followed keeps its value: with X, a target of 200 by 50 and an own Y
        // of 30 give 200 by 30.
        Box.Grow = new(followType == Type.Y ? own.X : size.X, followType == Type.X ? own.Y : size.Y);
    }
}
