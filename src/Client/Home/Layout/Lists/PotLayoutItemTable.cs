/*
 * Switches between the grid of items, the coordination book and the themes, which share one place
 * on the screen. Each update method first has Show choose the visible view and the sign for an
 * empty list, then hands the data to that view. Setup must come before any update, because it
 * gives the views the model and the tap handler they work with.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>Shows one of the layout editor's three lists, or that it is empty.</summary>
public sealed class PotLayoutItemTable : Component
{
    [FromTemplate] Node noItemIcon = null!;
    [FromTemplate] Node noCoordIcon = null!;

    /// <summary>How the book is filled. Its groups have a button of their own for that.</summary>
    [FromTemplate] Node noCoordHint = null!;
    [FromTemplate] PotLayoutLayout listLayout = null!;
    [FromTemplate] PotLayoutCoordLayout coordLayout = null!;
    [FromTemplate] PotLayoutThemeLayout themeLayout = null!;

    /// <summary>The shelves on which the rows of items stand.</summary>
    [FromTemplate] DressupBackLayout backLayout = null!;

    public Observable<Unit> ReloadRequested => coordLayout.OnReload;

    Component[] Views => [listLayout, coordLayout, themeLayout];

    public void Setup(PotLayoutSceneModel model, Action<string> onSelectItem)
    {
        listLayout.Setup(model, onSelectItem);
        backLayout.Follow(listLayout.Node.Get<ScrollView>()!.Content);
        coordLayout.Setup(onSelectItem);
        themeLayout.Setup(model, onSelectItem);
    }

    public void UpdateItemList(IReadOnlyList<LayoutDisplayItem> items)
    {
        Show(listLayout, items.Count);
        // Needed even for an empty list: the grid would otherwise keep its former items as its
        // source.
        listLayout.UpdateSource(items);
    }

    public void UpdateCoordList(IReadOnlyList<DisplayCoordItem> items, CoordGroupCategory group)
    {
        Show(coordLayout, items.Count);
        noCoordHint.Active = group == CoordGroupCategory.CoordGroup_All;
        coordLayout.UpdateSource(items);
    }

    public void UpdateThemeList(int count)
    {
        Show(themeLayout, count);
        themeLayout.UpdateSource(count);
    }

    /// <summary>
    /// The book is left out: only the grid and the themes are asked to read the placed and
    /// favourite marks again.
    /// </summary>
    public void UpdateSelect()
    {
        listLayout.UpdateSelect();
        themeLayout.UpdateSelect();
    }

    public void ScrollToTop()
    {
        // Hidden views are reset too, so the next one to be shown also starts at its top.
        foreach (var scroll in Views.Select(view => view.Node.Get<ScrollView>()!))
        {
            // A list still coasting from a swipe would otherwise drift away from the top again.
            scroll.Velocity = Vector2.Zero;
            scroll.Content.Shift = scroll.Content.Shift with { Y = 0 };
        }
    }

    void Show(Component shown, int count)
    {
        foreach (var view in Views) view.Node.Active = view == shown;
        // The shelves belong to the grid alone: 12 items show them, while an empty grid, the book
        // or the themes take them away at once.
        backLayout.SetDisplay(shown == listLayout && count > 0, duration: 0);
        noItemIcon.Active = count == 0 && shown != coordLayout;
        noCoordIcon.Active = count == 0 && shown == coordLayout;
    }
}
