namespace Varnel.Ostrel.Items;

/// <summary>What the sort popup offers on a screen.</summary>
/// <param name="ResetSort">What the reset button selects, if it can.</param>
/// <param name="DebugKeys">Groups of item ids for developers to choose from; the last is empty.</param>
public sealed record ItemSortingChoices(
    ItemFilterType Filters, ItemSortType Sorts, ItemSortType DisabledSorts = ItemSortType.None,
    ItemSortType ResetSort = ItemSortType.Recommend, string NameFilterTitle = "アイテム名", IReadOnlyList<string>? DebugKeys = null);
