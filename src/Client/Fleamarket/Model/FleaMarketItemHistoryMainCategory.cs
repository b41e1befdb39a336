/*
 * Decides which of the two sub-categories in FleaMarketHistoryTabs is in force.
 */
namespace Varnel.Ostrel.Fleamarket;

public enum FleaMarketItemHistoryMainCategory { Sale, Store }
