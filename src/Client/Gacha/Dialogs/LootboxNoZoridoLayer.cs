namespace Varnel.Ostrel.Gacha;

/// <summary>Tells that the player's Zorido don't cover a draw.</summary>
[Screen(SubLayerType.LootboxNoZorido, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxNoZoridoLayer : AbstractSubLayer;
