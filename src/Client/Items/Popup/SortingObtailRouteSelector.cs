namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Master;

/// <summary>The ways to get an item, chosen on a sheet of their own. They are kept while the section is hidden.</summary>
public sealed class SortingObtailRouteSelector : Component
{
    [FromTemplate] Label text = null!;
    [FromTemplate] Q7Button moreButton = null!;

    public IReadOnlyList<ItemObtainKey> Routes { get; private set; } = [];
    public Observable<Unit> OpenObservable => moreButton.Clicked;

    public void Setup(ItemFilterType useFilter, IEnumerable<ItemObtainKey> routes)
    {
        Node.Active = useFilter.HasFlag(ItemFilterType.ObtainRoute);
        SetRoutes(routes);
    }

    public void SetRoutes(IEnumerable<ItemObtainKey> routes)
    {
        Routes = [.. routes];
        text.Text = Routes.Count == 0 ? "選択する" : string.Join("、", Routes.Select(route => route.Name));
    }
}
