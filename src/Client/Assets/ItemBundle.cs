namespace Varnel.Ostrel;

/// <summary>Items whose ids begin with the same two of four parts share their bundles.</summary>
static class ItemBundle
{
    /// <summary>Empty if this is no item's id.</summary>
    public static string Group(string? id) => id?.Split('-') is [var first, var second, _, _] ? $"{first}-{second}" : "";
}
