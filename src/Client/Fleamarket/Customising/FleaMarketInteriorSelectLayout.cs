/*
 * Fills a list with cells and raises the index of a tapped one. The selection lives in Setup's
 * selectedIndex parameter, which the cells' data callback and Select both capture.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>The interiors' small pictures, one of them framed.</summary>
public sealed class FleaMarketInteriorSelectLayout : LayoutGroupScrollRect
{
    [FromTemplate] FleaMarketInteriorSelectItem cellTemplate = null!;
    [FromTemplate] Node noItemIcon = null!;

    readonly Signal<int> selected = new();

    public Observable<int> Selected => selected;

    public void Setup(int count, int selectedIndex, Func<int, string> getThumbnail)
    {
        Initialize(count, cellTemplate, cell => cell.Initialize(index => (getThumbnail(index), index == selectedIndex), Select));
        noItemIcon.Active = count == 0;
        ScrollRect.Normalized = ScrollRect.Normalized with { X = 1 };

        void Select(int index)
        {
            // Changed before the update, so that cells asking for their data there compare with
            // the new choice.
            selectedIndex = index;
            LayoutGroup.ForceUpdate(count);
            selected.Raise(index);
        }
    }
}
