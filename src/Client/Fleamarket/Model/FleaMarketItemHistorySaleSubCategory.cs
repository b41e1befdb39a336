/*
 * Separates sales from purchases, and counts only under the Sale category.
 */
namespace Varnel.Ostrel.Fleamarket;

public enum FleaMarketItemHistorySaleSubCategory { Sold, Bought }
