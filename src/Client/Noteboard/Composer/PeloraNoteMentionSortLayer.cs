namespace Varnel.Ostrel.Noteboard;

/// <summary>The orders of the players to mention.</summary>
[Screen(SubLayerType.PeloraNoteMentionSortLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteMentionSortLayer : AbstractMenuLayer<PeloraNoteMentionSortType>;
