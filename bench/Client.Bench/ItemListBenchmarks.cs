/*
 * Times the filtering, sorting and grouping of a player's items. Setup builds the real
 * repositories and user model from BigCollection, gives the player each item, and keeps the
 * sorting service and a small closet for the benchmarks. These read the same items, so their times
 * can be set against the baseline, SortNumbers.
 */
namespace Client.Bench;

using BenchmarkDotNet.Attributes;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// What happens when the player opens a closet of 20,000 items, beside the plain sorting of as many numbers. At most 30 ms.
/// </summary>
[MemoryDiagnoser]
public class ItemListBenchmarks
{
    Headless phone = null!;
    UserItemModel items = null!;
    ItemSortingService sorting = null!;
    Closet closet = null!;

    [Params(ItemSortType.Get, ItemSortType.Rarity)]
    public ItemSortType SortType { get; set; }

    /// <summary>
    /// Builds a new parameter at each call, so its small cost is part of both benchmarks that use
    /// it.
    /// </summary>
    ItemSortingParameter Param =>
        new(SortType, [ItemCategory.Fashion]) { RarityFilter = [ItemRarity.Normal, ItemRarity.Rare, ItemRarity.SuperRare] };

    [GlobalSetup]
    public void Setup()
    {
        phone = Headless.Start();
        // A number above each StartAt in BigCollection, which reaches 1,000 for items and 1,667
        // for themes.
        TimeUtility.UpdateServerTime(1_000_000);
        var prefs = new UserPrefs("key");
        var master = new MasterHandler(null!, new LocalMasterCacheLoader(Path.Combine(Files.Cache, "lmc"), new()), prefs);
        ((ItemMasterRepository)master.Item).UpdateMaster(BigCollection.Items(), 0);
        ((ItemThemeMasterRepository)master.ItemTheme).UpdateMaster(BigCollection.Themes(), 0);
        var user = new UserModel(null!, master, () => SceneType.Dressup, prefs, new());
        items = user.OwnItemEntity;
        // Seeded, so that amounts and update times are the same in each run. The update times are
        // what SortNumbers sorts by.
        var random = new Random(2);
        foreach (var item in master.Item.Settings)
        {
            // The item has to be the player's before GetOrDefault can return it for its time to be
            // set.
            items.Upsert(item.Id, 1 + random.Next(3));
            items.GetOrDefault(item.Id)!.UpdateTime = random.Next(100_000);
        }
        sorting = new(null!, master.Item, master.ItemObtainRoute, user.Wishlist, prefs);
        closet = new(user, master, sorting);
    }

    [GlobalCleanup]
    public void Cleanup() => phone.Dispose();

    /// <summary>
    /// ToArray makes the lazy OrderBy do its work.
    /// </summary>
    [Benchmark(Baseline = true)]
    public int SortNumbers() => items.AllItems.OrderBy(item => item.UpdateTime).ToArray().Length;

    [Benchmark]
    public int FilterAndSort() => sorting.Execute(items.AllItems, Param).Count;

    [Benchmark]
    public int FilterSortAndGroup()
    {
        // The grouping is a task, so the phone runs until it has completed. Only then is Result
        // read, which therefore doesn't block.
        var count = closet.GetThemeDisplayItems(Param);
        phone.Until(() => count.IsCompleted);
        return count.Result;
    }

    sealed record Cell(string Id) : IDisplayItem;

    /// <summary>
    /// The least that ItemThemeModel needs to be built: a sorting parameter and a way to make a
    /// cell, which keeps just the item's id. What is measured is thus the base class's work.
    /// </summary>
    sealed class Closet(IUserModel user, MasterHandler master, ItemSortingService sorting)
        : ItemThemeModel<Cell>(user, master, sorting, [ItemCategory.Fashion])
    {
        public override ItemSortingParameter ThemeSortingParam { get; set; } = new();

        protected override Cell CreateDisplayItem(UserItem item, ClientItemMst master, (bool, bool) enableFrame) => new(item.Id);
    }
}
