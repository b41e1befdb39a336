namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto;

/// <summary>How the fruit book is filtered and ordered. An empty filter lets everything through.</summary>
[Serializable]
public sealed class FruitCollectionSortingParameter
{
    public List<int> ReleaseYearFilter = [];
    public List<int> ReleaseMonthFilter = [];
    public string NameFilter = "";
    public FilterType FilterType;

    /// <summary>The highest number comes first.</summary>
    public bool IsNewOrder;

    /// <param name="released">In local time.</param>
    /// <param name="names">Of the tree, its fruit, its badge and its theme, as far as they are known.</param>
    public bool Accepts(FruitItemData row, DateTime released, IEnumerable<string?> names) =>
        FilterType switch
        {
            FilterType.BadgeNotHave => !row.HasBadge,
            FilterType.BadgeCreatable => row.CanCreateBadge,
            FilterType.BadgePossession => row.HasBadge,
            _ => true,
        }
        && (ReleaseYearFilter.Count == 0 || ReleaseYearFilter.Contains(released.Year))
        && (ReleaseMonthFilter.Count == 0 || ReleaseMonthFilter.Contains(released.Month))
        && (NameFilter == "" || names.Any(name => name?.Contains(NameFilter, StringComparison.Ordinal) == true));
}
