/*
 * Binds the generic tab row to the choice between sales and stores.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Inventory;

public sealed class FleaMarketItemHistoryMainFooter : TabRow<FleaMarketItemHistoryMainCategory>;
