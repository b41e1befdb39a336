namespace Varnel.Ostrel.Settings;

/// <summary>Keeps taps from the room between two start-up popups.</summary>
[Screen(SubLayerType.AnnounceBlocker, LayerType.Middle)]
public sealed class AnnounceBlocker : AbstractSubLayer
{
    public override bool IgnoreBack => true;
}
