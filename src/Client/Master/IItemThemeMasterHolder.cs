namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public interface IItemThemeMasterHolder
{
    /// <summary>For each id, in order, itself and its themes; an empty id and none where it has no theme.</summary>
    Task<(string ItemId, IReadOnlyList<ItemTheme>? Themes)[]> GetItemIdAndThemesPairsAsync(IEnumerable<string> itemIds);

    /// <summary>The name of the first theme that holds the item.</summary>
    string? GetThemeNameOrDefault(string itemId);
}
