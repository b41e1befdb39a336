namespace Varnel.Ostrel.Noteboard;

/// <summary>The ready-made contents of a page.</summary>
[Screen(SubLayerType.PeloraNoteTemplateLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteTemplateLayer : AbstractMenuLayer<PeloraNoteTemplateType>;
