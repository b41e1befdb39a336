/*
 * Rebuilds the chips at each UpdateDisplay. The local free holds the width left in the row: Add
 * lowers it by the spacing and by the width that the chip answers, and AddText passes the rest on
 * as the limit for its text. The order of the calls is therefore the order of priority.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;

/// <summary>The catalog's search bar. It sums the filters up as chips, as far as there is room.</summary>
public sealed class SearchFilterDisplay : Component
{
    const float Reserve = 5;

    [FromTemplate] Q7Button selectButton = null!;
    [FromTemplate] Node placeholder = null!;
    [FromTemplate] Row content = null!;
    [FromTemplate] SearchFilterDisplayItem itemTemplate = null!;

    readonly List<SearchFilterDisplayItem> chips = [];

    public Observable<Unit> SelectObservable => selectButton.Clicked;

    public void UpdateDisplay(ItemSortingParameter param, IEnumerable<ItemObtainKey> obtainRoutes)
    {
        // A text chip may already have destroyed itself for lack of room, so only live ones are
        // destroyed here.
        foreach (var chip in chips) chip.Live()?.Node.Destroy();
        chips.Clear();
        var free = content.Box.Rect.Width - content.Insets.Left - content.Insets.Right;
        if (param.RarityFilter.Count > 0) Add(chip => chip.SetRarity(param.RarityFilter));
        if (param.ColorTypeFilter.Count > 0) Add(chip => chip.SetColor(param.ColorTypeFilter));
        AddText([.. obtainRoutes.Select(route => route.Name)]);
        AddText([.. param.ReleaseYearFilter.Select(year => $"{year}年")]);
        AddText([.. param.ReleaseMonthFilter.Select(month => $"{month}月")]);
        AddText(param.NameFilter == "" ? [] : [param.NameFilter]);
        placeholder.Active = chips.Count == 0;

        void AddText(string[] texts)
        {
            // With a padding of 20, a free width of 25 adds no chip, while 26 adds one that may be
            // 21 wide.
            if (texts.Length > 0 && free > itemTemplate.Padding + Reserve) Add(chip => chip.SetText(texts, free - Reserve));
        }

        void Add(Func<SearchFilterDisplayItem, float> fill)
        {
            if (chips.Count > 0) free -= content.Spacing;
            var chip = itemTemplate.Spawn(content.Node);
            chips.Add(chip);
            var width = fill(chip);
            free -= width;
        }
    }
}
