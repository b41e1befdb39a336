namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;

/// <summary>The catalog's main tabs.</summary>
public sealed class CatalogFooter : TabRow<CatalogCategory>;
