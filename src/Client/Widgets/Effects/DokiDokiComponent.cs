/*
 * Swings the node's scale between its first value and a larger one while enabled.
 */
namespace Varnel.Ostrel;

/// <summary>Beats like a heart.</summary>
public sealed class DokiDokiComponent : Component
{
    [FromTemplate] float valueX = 0.1f;
    [FromTemplate] float valueY = 0.1f;
    [FromTemplate] double duration = 0.5;

    Vector3 startScale;

    protected override void OnCreate() => startScale = Node.Scale;

    protected override void OnEnable()
    {
        // Disabling can stop a beat halfway; without this reset the next one would start from that
        // size.
        Node.Scale = startScale;
        Node.TweenScale(startScale + new Vector3(valueX, valueY, 0), duration).Yoyo();
    }

    protected override void OnDisable() => Tween.Kill(Node);
}
