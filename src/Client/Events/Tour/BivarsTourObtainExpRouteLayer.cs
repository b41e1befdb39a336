/*
 * Passes the ways and the tap handler on to its layout. Setup may be called again with a renewed
 * list while the layer is open.
 */
namespace Varnel.Ostrel.Events;

/// <summary>Lists the ways to earn the tour's points.</summary>
[Screen(SubLayerType.BivarsTourObtainExpRouteLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class BivarsTourObtainExpRouteLayer : AbstractSubLayer
{
    [FromTemplate] BivarsTourObtainExpRouteLayout layout = null!;

    public void Setup(IReadOnlyList<ObtainExpRouteLayoutData> routes, Action<RewardTap> onSelect) => layout.Setup(routes, onSelect);
}
