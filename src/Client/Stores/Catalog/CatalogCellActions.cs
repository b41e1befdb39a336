namespace Varnel.Ostrel.Catalog;

/// <summary>Where the cells of all lists get their items, and whom they report to.</summary>
public sealed record CatalogCellActions(
    Func<CatalogListType, int, CellItemData?> GetCellData, Action<CatalogListType, int> Select, Action<CatalogListType, int> ToggleWish);
