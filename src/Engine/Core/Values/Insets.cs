/*
 * Holds distances that Rect.Shrink takes off each side.
 */
namespace Engine;

public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public Insets(float all) : this(all, all, all, all) { }
}
