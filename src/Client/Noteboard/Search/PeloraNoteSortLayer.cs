namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>The orders of a list of pages.</summary>
[Screen(SubLayerType.PeloraNoteSortFilterLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteSortLayer : AbstractMenuLayer<PeloraNoteSortType>;
