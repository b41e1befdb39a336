namespace Varnel.Ostrel.Home;

/// <summary>A saved room set as a cell shows it. Without an id it stands for a group's member that no longer exists.</summary>
public sealed record CoordDisplayItem(string CoordId = "", string ThumbUrl = "", bool DeleteMode = false, bool IsSelected = false);
