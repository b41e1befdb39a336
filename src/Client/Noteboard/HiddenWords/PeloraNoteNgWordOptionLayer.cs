namespace Varnel.Ostrel.Noteboard;

/// <summary>What can be done with a hidden word.</summary>
[Screen(SubLayerType.PeloraNoteNgWordOptionLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteNgWordOptionLayer : AbstractMenuLayer<PeloraNoteNgWordOptionLayer.Option>
{
    public enum Option { Edit, Delete }
}
