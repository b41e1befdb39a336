/*
 * Offers a node for effects: the one from the template, or its own if none is set.
 */
namespace Varnel.Ostrel;

/// <summary>Where effects are put.</summary>
public sealed class EffectHolder : Component
{
    [FromTemplate] Node? place;

    public Node Place => place ?? Node;

    public Vector2 GetPlacePosition() => default;
}
