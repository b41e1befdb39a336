namespace Varnel.Ostrel.Noteboard;

/// <summary>Asks whether items come from the inventory or from the player's stall.</summary>
[Screen(SubLayerType.PeloraNoteItemSelectLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteItemSelectLayer : AbstractMenuLayer<PeloraNoteItemSelectLayer.Source>
{
    public enum Source { MyInventory, FleaMarket }
}
