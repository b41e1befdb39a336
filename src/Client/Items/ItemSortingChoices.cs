namespace Varnel.Ostrel.Items;

/// <summary>What the sort popup offers on a screen.</summary>
/// <param name="ResetSort">What the reset button selects, if it can.</param>
public sealed record ItemSortingChoices(
    ItemFilterType Filters, ItemSortType Sorts, ItemSortType DisabledSorts = ItemSortType.None, ItemSortType ResetSort = ItemSortType.Recommend,
    string NameFilterTitle = "アイテム名");
