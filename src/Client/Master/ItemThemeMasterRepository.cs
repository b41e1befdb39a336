namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public sealed class ItemThemeMasterRepository : IMasterRepository<ItemThemeDataReply>, IItemThemeMasterHolder
{
    /// <summary>The themes of each item, indexed on first use. A load replaces it, so a running lookup keeps its own.</summary>
    Lazy<Dictionary<string, List<ItemTheme>>> themesByItem = new(() => []);

    public void UpdateMaster(ItemThemeDataReply reply, long currentTime) => themesByItem = new(() => Index(reply.ThemeList));

    public void Clear() => themesByItem = new(() => []);

    public Task<(string ItemId, IReadOnlyList<ItemTheme>? Themes)[]> GetItemIdAndThemesPairsAsync(IEnumerable<string> itemIds)
    {
        var themes = themesByItem;
        var ids = itemIds.ToArray();
        return Loop.Background(() => Array.ConvertAll(ids, PairOf));

        (string, IReadOnlyList<ItemTheme>?) PairOf(string id) => themes.Value.TryGetValue(id, out var found) ? (id, found) : ("", null);
    }

    public string? GetThemeNameOrDefault(string itemId) => GetOrDefault(itemId)?[0].Name;

    public IReadOnlyList<ItemTheme>? GetOrDefault(string itemId) => themesByItem.Value.GetValueOrDefault(itemId);

    static Dictionary<string, List<ItemTheme>> Index(IEnumerable<ItemTheme> themes)
    {
        var index = new Dictionary<string, List<ItemTheme>>();
        foreach (var theme in themes)
        {
            foreach (var id in theme.ItemIdList.Distinct()) Add(id, theme);
            // An item that a theme both sells and gives away lists that theme twice.
            foreach (var id in theme.PresentIdList.Distinct()) Add(id, theme);
        }
        return index;

        void Add(string id, ItemTheme theme)
        {
            if (!index.TryGetValue(id, out var of)) index.Add(id, of = []);
            of.Add(theme);
        }
    }
}
