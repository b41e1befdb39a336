/*
 * Shows and enables the keys a screen offers and selects the stored one. Selected reads only shown
 * keys, so a stored key that this screen lacks counts as none.
 */
namespace Varnel.Ostrel.Items;

/// <summary>The keys to sort by, of which one is chosen with its direction.</summary>
public sealed class SortingSelector : Component
{
    ItemSortType resetSortType;

    /// <summary>None, descending, when no shown key is chosen.</summary>
    public (ItemSortType Type, bool Ascending) Selected =>
        Shown.FirstOrDefault(item => item.Selected) is { } chosen ? (chosen.SortType, chosen.Ascending) : default;

    IReadOnlyList<SelectSortItem> Items => field ??= Node.Below<SelectSortItem>(sleeping: true);
    IEnumerable<SelectSortItem> Shown => Items.Where(item => item.Node.Active);

    public void Setup(ItemSortingChoices choices, ItemSortType type, bool ascending)
    {
        resetSortType = choices.ResetSort;
        foreach (var item in Items)
        {
            item.Node.Active = choices.Sorts.HasFlag(item.SortType);
            item.SetInteractable(!choices.DisabledSorts.HasFlag(item.SortType));
            if (item.SortType == type) item.Select(ascending);
        }
    }

    public void Reset()
    {
        var usable = Shown.Where(item => item.IsInteractable).ToArray();
        // If the reset key is hidden or disabled, the first usable key other than Favorite takes
        // its place. With none left, the selection stays as it was.
        var chosen = Array.Find(usable, item => item.SortType == resetSortType)
            ?? Array.Find(usable, item => item.SortType != ItemSortType.Favorite);
        // A reset sorts descending, whatever direction was chosen before.
        chosen?.Select(ascending: false);
    }
}
