namespace Varnel.Ostrel.Dressup;

/// <summary>A saved outfit or room as a cell of its book shows it.</summary>
public sealed record DisplayCoordItem(
    string coordId, string coordThumbUrl, bool deleteMode = false, bool selectMode = false, bool isSelected = false);
