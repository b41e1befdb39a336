namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;

/// <summary>How one list is sorted and filtered. An empty filter lets everything pass. Stored with its fields' names.</summary>
[Serializable]
public sealed class ItemSortingParameter
{
    public ItemSortType SortType = ItemSortType.Get;
    public bool Ascending;
    public List<ItemCategory> CategoryFilter = [];
    public List<ItemType> TypeFilter = [];
    public List<ItemRarity> RarityFilter = [];
    public List<ColorType> ColorTypeFilter = [];

    /// <summary>Years and months in the player's own time.</summary>
    public List<int> ReleaseYearFilter = [];
    public List<int> ReleaseMonthFilter = [];
    public List<string> ObtainRouteFilter = [];
    public List<LockStatus> LockStatusFilter = [];

    /// <summary>Set by each screen right before use.</summary>
    public bool FavoriteItemFilter;
    public string NameFilter = "";
    public bool IsHideCantPresent;
    public string IdFilter = "";
    public FilterUsingScene WhereFilterUsed;
    public bool IsSaveFilterSetting;

    public ItemSortingParameter() { }

    public ItemSortingParameter(ItemCategory[] defaultCategories) => CategoryFilter = [.. defaultCategories];

    public ItemSortingParameter(ItemSortType defaultSortType, ItemCategory[] defaultCategories) : this(defaultCategories) =>
        SortType = defaultSortType;

    /// <summary>Copies all but the favourite filter.</summary>
    public ItemSortingParameter(ItemSortingParameter param)
    {
        SortType = param.SortType;
        Ascending = param.Ascending;
        CategoryFilter = [.. param.CategoryFilter];
        TypeFilter = [.. param.TypeFilter];
        RarityFilter = [.. param.RarityFilter];
        ColorTypeFilter = [.. param.ColorTypeFilter];
        ReleaseYearFilter = [.. param.ReleaseYearFilter];
        ReleaseMonthFilter = [.. param.ReleaseMonthFilter];
        ObtainRouteFilter = [.. param.ObtainRouteFilter];
        LockStatusFilter = [.. param.LockStatusFilter];
        NameFilter = param.NameFilter;
        IsHideCantPresent = param.IsHideCantPresent;
        IdFilter = param.IdFilter;
        WhereFilterUsed = param.WhereFilterUsed;
        IsSaveFilterSetting = param.IsSaveFilterSetting;
    }

    /// <summary>These filters for another list, which keeps its own order.</summary>
    public ItemSortingParameter WithOrderOf(ItemSortingParameter list) =>
        new(this) { SortType = list.SortType, Ascending = list.Ascending, WhereFilterUsed = list.WhereFilterUsed };

    /// <summary>Whether the player has filtered, so that the filter's button shows it.</summary>
    public bool IsValidFilter =>
        RarityFilter.Count + ColorTypeFilter.Count + ReleaseYearFilter.Count + ReleaseMonthFilter.Count
            + ObtainRouteFilter.Count + LockStatusFilter.Count > 0
        || NameFilter != "";

    /// <summary>Whether the player would see no difference. What the screens set themselves isn't compared.</summary>
    public bool Equals(ItemSortingParameter param) =>
        SortType == param.SortType
        && Ascending == param.Ascending
        && NameFilter == param.NameFilter
        && IdFilter == param.IdFilter
        && IsSaveFilterSetting == param.IsSaveFilterSetting
        && IsSame(CategoryFilter, param.CategoryFilter)
        && IsSame(TypeFilter, param.TypeFilter)
        && IsSame(RarityFilter, param.RarityFilter)
        && IsSame(ColorTypeFilter, param.ColorTypeFilter)
        && IsSame(ReleaseYearFilter, param.ReleaseYearFilter)
        && IsSame(ReleaseMonthFilter, param.ReleaseMonthFilter)
        && IsSame(ObtainRouteFilter, param.ObtainRouteFilter)
        && IsSame(LockStatusFilter, param.LockStatusFilter);

    public void ResetFilter()
    {
        RarityFilter.Clear();
        ColorTypeFilter.Clear();
        ReleaseYearFilter.Clear();
        ReleaseMonthFilter.Clear();
        ObtainRouteFilter.Clear();
        LockStatusFilter.Clear();
        NameFilter = "";
    }

    /// <summary>None alone stands for all.</summary>
    public void SetCategory(ItemCategory[] categories) => CategoryFilter = categories is [ItemCategory.None] ? [] : [.. categories];

    /// <summary>None alone stands for all.</summary>
    public void SetType(ItemType[] types) => TypeFilter = types is [ItemType.None] ? [] : [.. types];

    static bool IsSame<T>(List<T> one, List<T> other) => one.ToHashSet().SetEquals(other);
}
