namespace Varnel.Ostrel;

/// <summary>Nothing but a curtain over what lies below. A tap takes it away, the back key passes by.</summary>
[Screen(SubLayerType.Curtain, LayerType.Back)]
public sealed class CurtainLayer : AbstractSubLayer
{
    public override bool IgnoreBack => true;
    public override bool UseCurtain => true;
}
