/*
 * Separates favourite from visited stores, and counts only under the Store category.
 */
namespace Varnel.Ostrel.Fleamarket;

public enum FleaMarketItemHistoryStoreSubCategory { Favourite, Visited }
