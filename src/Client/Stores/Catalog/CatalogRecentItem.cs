namespace Varnel.Ostrel.Catalog;

/// <summary>The items that the player has looked at, the last one first. Stored with its field's name.</summary>
[Serializable]
public sealed class CatalogRecentItem
{
    const int Most = 50;

    public List<string> recentItems = [];

    public void AddRecentItem(string itemId) => recentItems = [.. recentItems.Prepend(itemId).Distinct().Take(Most)];
}
