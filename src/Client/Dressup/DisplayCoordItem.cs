namespace Varnel.Ostrel.Dressup;

/// <summary>A saved outfit as a cell of the outfit book shows it.</summary>
public sealed record DisplayCoordItem(
    string coordId, string coordThumbUrl, bool deleteMode = false, bool selectMode = false, bool isSelected = false);
