/*
 * Decides which entries of an item list are shown. Execute tests each one with Keeps, which joins
 * the fixed conditions, such as release and stock, with the filters the player chose. A filter
 * whose list is empty isn't in use and lets everything pass; across filters all must agree, while
 * within one a single match is enough.
 */
namespace Varnel.Ostrel.Items;

using System.Runtime.CompilerServices;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class ItemFilter(IItemObtainRouteHolder obtainRouteHolder)
{
    /// <summary>
    /// Built once, so a colour name is looked up for each item without parsing. The match is exact,
    /// including case.
    /// </summary>
    static readonly Dictionary<string, ColorType> nameToColor = Enum.GetValues<ColorType>().ToDictionary(color => color.ToString());

    /// <summary>Keeps what passes every filter in use. An owned item needs at least this stock.</summary>
    public IEnumerable<T> Execute<T>(IEnumerable<T> items, ItemSortingParameter? param, int stock, Sorting.Type type) where T : ISortingItem
    {
        // Without a parameter nothing is tested, neither release nor stock.
        if (param == null) return items;

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // Runs only when the result is walked: the parameter is read then, but the time is the one
        // taken above.
        return items.Where(item => Keeps(item, param, stock, type, now));
    }

    /// <summary>
    /// Presents and recycling each need their own flag on the master; any other type passes.
    /// </summary>
    public static bool CheckPurpose(ClientItemMst master, Sorting.Type type) =>
        (type != Sorting.Type.Present || master.IsPresent) && (type != Sorting.Type.Recycle || master.IsRecycle);

    /// <summary>Currencies and the like begin with "0000" and are never listed.</summary>
    public static bool CheckReleased(ClientItemMst master, long currentTime) =>
        master.StartAt >= 1 && master.StartAt <= currentTime && !master.Id.StartsWith("0000", StringComparison.Ordinal);

    /// <summary>
    /// One matching colour is enough, and names that aren't in ColorType are ignored. An empty
    /// choice matches nothing here, so Keeps tests for it first.
    /// </summary>
    public static bool CheckColor(List<ColorType> specifyColors, IEnumerable<string> masterColors) =>
        masterColors.Any(name => nameToColor.TryGetValue(name, out var color) && specifyColors.Contains(color));

    public static bool CheckLockStatus(List<LockStatus> lockStatusList, bool isLocked, bool canPresent) =>
        lockStatusList.Count == 0 || HasLockStatus(lockStatusList, isLocked, canPresent);

    // Runs for every item of a long list, so it allocates nothing and is optimised from the start.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    bool Keeps(ISortingItem item, ItemSortingParameter param, int stock, Sorting.Type type, long now) =>
        item.Master is { } master
        && CheckReleased(master, now)
        && (item.Item == null || item.Item.Stock >= stock)
        && CheckPurpose(master, type)
        && Passes(param.CategoryFilter, master.Category)
        && Passes(param.TypeFilter, master.Type)
        && Passes(param.RarityFilter, master.Rarity)
        && (param.ColorTypeFilter.Count == 0 || CheckColor(param.ColorTypeFilter, master.Colors))
        && CheckRelease(param, master.StartAt)
        && (param.ObtainRouteFilter.Count == 0 || HasRoute(param, master.Id))
        && CheckLockStatus(param.LockStatusFilter, item.IsLocked, master.IsPresent)
        && master.Name.Contains(param.NameFilter, StringComparison.Ordinal)
        && (!param.FavoriteItemFilter || item.IsFavorite)
        && (!param.IsHideCantPresent || master.IsPresent);

    /// <summary>
    /// Year and month are tested apart: month 4 alone passes every April, and with a year only that
    /// year's. With neither chosen, the time needn't be converted.
    /// </summary>
    internal static bool CheckRelease(ItemSortingParameter param, long startAt)
    {
        if (param.ReleaseYearFilter.Count + param.ReleaseMonthFilter.Count == 0) return true;

        var released = TimeExtention.Local(startAt);
        return Passes(param.ReleaseYearFilter, released.Year) && Passes(param.ReleaseMonthFilter, released.Month);
    }

    bool HasRoute(ItemSortingParameter param, string itemId) =>
        param.ObtainRouteFilter.Exists(route => obtainRouteHolder.Containts(route, itemId));

    /// <summary>
    /// An item that is neither locked nor fit for a present matches only the last case, and a
    /// locked one that can't be given matches both that and Locked. The lambda captures its
    /// arguments, which allocates, so CheckLockStatus tests for the empty list before calling this.
    /// </summary>
    static bool HasLockStatus(List<LockStatus> wanted, bool isLocked, bool canPresent) => wanted.Exists(status => status switch
    {
        LockStatus.Unlocked => !isLocked && canPresent,
        LockStatus.Locked => isLocked,
        _ => !canPresent,
    });

    static bool Passes<T>(List<T> filter, T value) => filter.Count == 0 || filter.Contains(value);
}
