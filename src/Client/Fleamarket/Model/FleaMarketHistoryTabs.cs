/*
 * Serves as the key by which the view and the model agree on a list. For the declared categories
 * exactly one of IsSold, IsBought, IsFavourites and IsVisited is true. Equality, however, also
 * compares the sub-tab that is not in use.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>Names one of the history's four lists, and remembers the tab of the other pair.</summary>
public readonly record struct FleaMarketHistoryTabs(
    FleaMarketItemHistoryMainCategory Main, FleaMarketItemHistorySaleSubCategory Sale, FleaMarketItemHistoryStoreSubCategory Store)
{
    public bool IsStores => Main == FleaMarketItemHistoryMainCategory.Store;
    public bool IsSold => !IsStores && Sale == FleaMarketItemHistorySaleSubCategory.Sold;
    public bool IsBought => !IsStores && !IsSold;
    public bool IsFavourites => IsStores && Store == FleaMarketItemHistoryStoreSubCategory.Favourite;
    public bool IsVisited => IsStores && !IsFavourites;

    /// <summary>
    /// Sold only fills the unused pair, and is where a later switch to sales begins.
    /// </summary>
    public static FleaMarketHistoryTabs Of(FleaMarketItemHistoryStoreSubCategory store) =>
        new(FleaMarketItemHistoryMainCategory.Store, FleaMarketItemHistorySaleSubCategory.Sold, store);
}
