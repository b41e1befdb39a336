namespace Varnel.Ostrel.Noteboard;

/// <summary>What can be done with a page or a comment.</summary>
[Screen(SubLayerType.PeloraNoteOptionLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteOptionLayer : AbstractMenuLayer<PeloraNoteOptionType>;
