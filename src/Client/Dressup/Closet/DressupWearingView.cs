/*
 * Holds the bundles of item cells, one for each call of Add, inside a single scroll view. Add
 * spawns a bundle from the template and keeps it in wearingBundles; the update methods and Clear
 * walk that same list, so the order of the Add calls decides which portrait each bundle gets.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>What each avatar wears. The closet shows its list, which outlasts it until it has slid away.</summary>
[Screen(SubLayerType.DressupWearing, LayerType.Back)]
public sealed class DressupWearingView : AbstractSubLayer
{
    [FromTemplate] DressupWearingBundle bundleTemplate = null!;

    readonly List<DressupWearingBundle> wearingBundles = [];

    [FromTemplate] public ScrollView ScrollRect { get; private set; } = null!;

    public override bool IgnoreBack => true;

    public void Add(string name, string url, IReadOnlyList<DisplayItem> items, Action<int, string> onSelectItem)
    {
        var bundle = bundleTemplate.Spawn(ScrollRect.Content);
        bundle.Setup(name, url, items, onSelectItem);
        wearingBundles.Add(bundle);
    }

    public void Clear()
    {
        foreach (var bundle in wearingBundles) bundle.Node.Destroy();
        wearingBundles.Clear();
    }

    public void UpdateThumbnail(IReadOnlyList<string> urls)
    {
        // Pairs by position and stops at the shorter side: with two bundles and one url, the
        // second bundle keeps its picture.
        foreach (var (bundle, url) in wearingBundles.Zip(urls)) bundle.UpdateThumbnail(url);
    }

    public void UpdateSelect()
    {
        foreach (var bundle in wearingBundles) bundle.UpdateSelect();
    }
}
