namespace Varnel.Ostrel.Catalog;

/// <summary>The list to which a cell's index belongs.</summary>
public enum CatalogListType { None, ITEM, PICKUP_TOP, PICKUP_FASHION, PICKUP_POT, RECENT }
