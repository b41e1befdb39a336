namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>How the inventory opens. What isn't set is as in the player's own inventory.</summary>
public abstract record InventoryOptions
{
    public MainCategory Category { get; init; } = MainCategory.INVENTORY;

    /// <summary>Begins with the tabs in which the player left the inventory; <see cref="Category"/> then has no effect.</summary>
    public bool UsePreviousCategory { get; init; }

    /// <summary>Marked from the start.</summary>
    public IEnumerable<SelectItemData>? SelectedItems { get; init; }

    /// <summary>-1 for any number.</summary>
    public int MaxSelectItemCount { get; init; } = -1;

    public PeloraNoteExchangeItemType ExchangeItemType { get; init; } = PeloraNoteExchangeItemType.All;

    /// <summary>The player marks several items and then confirms; gets null if they leave it.</summary>
    public Action<List<SelectItemData>?>? OnContinuousSelect { get; init; }
}

/// <summary>For looking around, and for what can be done with single items there.</summary>
public sealed record BrowseOptions : InventoryOptions
{
    public Mode Mode { get; init; } = Mode.NORMAL;

    /// <summary>Another player, whose wishes and doubles are shown.</summary>
    public ProfileInfo? Profile { get; init; }

    public bool StartsRecycling { get; init; }
}

/// <summary>For picking from the player's own items.</summary>
public sealed record SelectOptions : InventoryOptions
{
    public Mode Mode { get; init; } = Mode.MULTI_SELECT;
    public bool IsBadge { get; init; }
    public SortOptions Sorting { get; init; } = new();

    /// <summary>Fixes the theme list to one of its three tabs.</summary>
    public SubCategory ItemCategoryFilterForTheme { get; init; } = SubCategory.None;
}

/// <summary>For listing an item at the own stall.</summary>
/// <param name="Items">Those that may be listed.</param>
/// <param name="OnSelectedItem">Receives the price and the id of an item to list.</param>
public sealed record ListingOptions(
    IEnumerable<UserItem> Items, Action<int, string> OnSelectedItem, Func<string, Task<FleaMarketItemConditionInfo?>> GetConditionInfo)
    : InventoryOptions
{
    public SortOptions Sorting { get; init; } = new();

    /// <summary>Runs after the screen has closed, whoever closed it.</summary>
    public Action? OnClose { get; init; }
}

/// <param name="IsSaved">The settings that the player has saved for the same place come first.</param>
public sealed record SortOptions(ItemSortingParameter? Items = null, ItemSortingParameter? Themes = null, bool IsSaved = false);
