namespace Varnel.Ostrel;

using Corvel.Layer;

/// <summary>Lets its box reach out of the safe area, if the screen's layer keeps to it.</summary>
public sealed class SafeAreaFitter : Component
{
    [FromTemplate] ExpansionDirection direction;

    protected override void OnStart() => Node.Above<AbstractSubLayer<LayerType, SubLayerType>>()?.SafeAreaExpansion(Node, direction);
}
