/*
 * Builds one row for each way, and shows an icon in their place when there are none.
 */
namespace Varnel.Ostrel.Events;

public sealed class BivarsTourObtainExpRouteLayout : LayoutGroupScrollRect
{
    [FromTemplate] BivarsTourObtainExpRouteLayoutItem rowTemplate = null!;
    [FromTemplate] Node noItemIcon = null!;

    public void Setup(IReadOnlyList<ObtainExpRouteLayoutData> routes, Action<RewardTap> onSelect)
    {
        // Each row gets the whole list and picks its entry by index later.
        Initialize(routes.Count, rowTemplate, row => row.Initialize(routes, onSelect), clear: true);
        noItemIcon.Active = routes.Count == 0;
    }
}
