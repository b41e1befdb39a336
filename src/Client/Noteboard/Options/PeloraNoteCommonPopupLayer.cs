namespace Varnel.Ostrel.Noteboard;

/// <summary>The questions and notices about pages and comments.</summary>
[Screen(SubLayerType.PeloraNoteCommonPopupLayer, LayerType.Middle, LayerStyle.Popup, Overlap = true)]
public sealed class PeloraNoteCommonPopupLayer : AbstractPeloraNotePopupLayer<PeloraNoteCommonPopupType>;
