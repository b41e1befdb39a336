namespace Varnel.Ostrel.Items;

using Corvel.UI;

/// <summary>The player's themes, one below the other, each as high as its items need.</summary>
public abstract class ItemThemeLayout<TBundle, T, TCell> : LayoutGroupScrollRect
    where TBundle : ItemThemeBundle<T, TCell> where T : IDisplayItem where TCell : Component, IThemeLayoutItem
{
    [FromTemplate] TBundle bundleTemplate = null!;

    readonly List<TBundle> bundles = [];

    protected IReadOnlyList<TBundle> Bundles => bundles;

    public virtual void Setup(int sourceCount, Func<int, ThemeGroup<T>?> getElement, Func<string, bool> getIsComplete)
    {
        bundles.Clear();
        bundleTemplate.CalculateHorizontalPadding();
        LayoutGroup.LengthOf = index => bundleTemplate.GetTotalHeight(getElement(index)?.Items.Length ?? 0);
        Initialize(sourceCount, bundleTemplate, bundle =>
        {
            bundle.Initialize(getElement, getIsComplete);
            OnCreateBundle(bundle);
            bundles.Add(bundle);
        }, clear: true);
    }

    /// <summary>Shows other themes, at the same place if there are enough.</summary>
    public virtual void UpdateSource(int sourceCount)
    {
        LayoutGroup.ForceUpdate(sourceCount);
        var content = ScrollRect.Content;
        content.Shift = content.Shift with { Y = Math.Min(content.Shift.Y, Math.Max(0, content.Rect.Height - Box.Rect.Height)) };
    }

    public virtual void UpdateSelect()
    {
        foreach (var bundle in bundles) bundle.UpdateSelect();
    }

    /// <summary>Prepares a new bundle before it shows its first theme.</summary>
    protected virtual void OnCreateBundle(TBundle bundle) { }
}
