namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>Asks whether the next items are wished for or offered.</summary>
[Screen(SubLayerType.PeloraNoteWishOrGiveLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteWishOrGiveLayer : AbstractMenuLayer<PeloraNoteExchangeItemType>;
