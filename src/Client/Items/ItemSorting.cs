/*
 * Orders lists of items by a chosen sort type, with further keys to break ties. The orders table
 * gives each listed item type two ranks, from which two dictionaries are built for lookup. Execute
 * takes its first key from PrimaryKey, adds others according to the sort type, and reverses the
 * finished order for a descending list. Items need a Master; one without an owned record counts as
 * zero for time and stock.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class ItemSorting
{
    /// <summary>How lists are grouped by type, and how they are sorted by type.</summary>
    static readonly (ItemType Type, long Default, long Special)[] orders =
    [
        (ItemType.Onepiece, 1, 22),
        (ItemType.Tops, 2, 20),
        (ItemType.Bottoms, 3, 21),
        (ItemType.Shoes, 4, 23),
        (ItemType.Outer, 5, 33),
        (ItemType.Inner, 6, 32),
        (ItemType.Hair, 11, 10),
        (ItemType.FrontHair, 12, 11),
        (ItemType.BackHair, 13, 12),
        (ItemType.AccessoryHair, 14, 13),
        (ItemType.AccessoryHead, 21, 34),
        (ItemType.AccessoryFace, 22, 35),
        (ItemType.AccessoryRight, 23, 36),
        (ItemType.AccessoryLeft, 24, 37),
        (ItemType.AccessoryBody, 25, 38),
        (ItemType.AccessoryBack, 26, 39),
        (ItemType.Eye, 31, 1),
        (ItemType.Mouth, 32, 2),
        (ItemType.Cheek, 33, 43),
        (ItemType.EyeBrow, 34, 41),
        (ItemType.Nose, 35, 42),
        (ItemType.Face, 36, 40),
        (ItemType.AccessorySkin, 41, 30),
        (ItemType.AccessoryEyemask, 42, 31),
        (ItemType.Perfume, 51, 50),
        (ItemType.Tree, 100, 100),
        (ItemType.Bed, 110, 110),
        (ItemType.Bath, 111, 111),
        (ItemType.Toilet, 112, 112),
        (ItemType.Fence, 121, 121),
        (ItemType.Rug, 122, 122),
        (ItemType.DecoLeft, 123, 123),
        (ItemType.DecoCenter, 124, 124),
        (ItemType.DecoRight, 125, 125),
        (ItemType.Ground, 131, 131),
        (ItemType.Pot, 132, 132),
        (ItemType.Frame, 141, 141),
        (ItemType.SkyDecoTop, 142, 142),
        (ItemType.SkyDecoBottom, 143, 143),
        (ItemType.Sky, 150, 150),
        (ItemType.CurrencyVozi, 10000, 10000),
        (ItemType.CurrencyZorido, 10001, 10001),
        (ItemType.EventLotteryTicket, 10010, 10010),
        (ItemType.FunctionShopInvitation, 10011, 10011),
        (ItemType.FunctionSaleItem, 10012, 10012),
        (ItemType.GachaTicket1Day, 10020, 10020),
        (ItemType.GachaTicket7Day, 10021, 10021),
        (ItemType.GachaTicket3Day, 10022, 10022),
        (ItemType.FunctionCoordinateFashion, 10030, 10030),
        (ItemType.FunctionCoordinatePot, 10031, 10031),
        (ItemType.FunctionAccessoryMaxUp, 10034, 10034),
        (ItemType.FunctionMakeMaxUp, 10034, 10034),
        (ItemType.FunctionHairAccessoryMaxUp, 10035, 10035),
        (ItemType.FunctionFriendMaxUp, 10040, 10040),
        (ItemType.FunctionPhotoMaxUp, 10041, 10041),
        (ItemType.FunctionWishListMaxUp, 10042, 10042),
        (ItemType.Fruit, 10050, 10050),
        (ItemType.FruitBadge, 10050, 10050),
    ];

    /// <summary>
    /// Must stay below orders, because static fields are initialised in the order of the text.
    /// ToDictionary throws on a repeated type, so a type may have only one row, but two types may
    /// share a rank, as Fruit and FruitBadge share 10050.
    /// </summary>
    static readonly Dictionary<ItemType, long> defaultTypeOrder = orders.ToDictionary(order => order.Type, order => order.Default);
    static readonly Dictionary<ItemType, long> specialTypeOrder = orders.ToDictionary(order => order.Type, order => order.Special);

    /// <summary>Types without a rank come after all others.</summary>
    public static long GetDefaultOrder(ItemType type) => defaultTypeOrder.GetValueOrDefault(type, long.MaxValue);

    /// <summary>
    /// Gives the first key when sorting by ItemType. Eye ranks 1 and Onepiece 22 here, where the
    /// default order has 31 and 1.
    /// </summary>
    public static long GetSpecialOrder(ItemType type) => specialTypeOrder.GetValueOrDefault(type, long.MaxValue);

    /// <summary>Sorts upwards by a chain of keys. A descending list is the whole result turned round, so some keys run against the direction.</summary>
    public static IEnumerable<T> Execute<T>(IEnumerable<T> items, ItemSortingParameter param) where T : ISortingItem
    {
        var (type, ascending) = (param.SortType, param.Ascending);
        var sorted = items.OrderBy(item => PrimaryKey(type, item));
        // In a descending list this puts the favourites updated last at the very top.
        if (type == ItemSortType.Favorite) sorted = sorted.ThenBy(item => item.Item?.UpdateTime ?? 0);
        // Runs downwards so that a descending list, once reversed, has its types in default order:
        // Onepiece, 1, before Tops, 2. An ascending list has them the other way round.
        if (type is not (ItemSortType.ItemType or ItemSortType.Recommend)) sorted = sorted.ThenByDescending(item => GetDefaultOrder(item.Master!.Type));
        // The newest start comes first in both directions. With starts 100 and 200, ascending
        // sorts down to 200, 100; descending sorts up to 100, 200, and the reversal gives 200,
        // 100.
        if (type is ItemSortType.Rarity or ItemSortType.Stock or ItemSortType.ItemType) sorted = Then(item => item.Master!.StartAt, !ascending);
        // A lower Order comes first in both directions, by the same means. The Id settles what is
        // still equal, and does turn round with the list.
        sorted = Then(item => item.Master!.Order, ascending).ThenBy(item => item.Master!.Id, StringComparer.Ordinal);
        return ascending ? sorted : sorted.Reverse();

        IOrderedEnumerable<T> Then(Func<T, long> key, bool upwards) => upwards ? sorted.ThenBy(key) : sorted.ThenByDescending(key);
    }

    /// <summary>
    /// A sort type without an arm gives 0 for each item, which leaves the order to the later keys.
    /// </summary>
    static long PrimaryKey(ItemSortType type, ISortingItem item) => type switch
    {
        ItemSortType.Get or ItemSortType.Recommend => item.Item?.UpdateTime ?? 0,
        ItemSortType.Release => item.Master!.StartAt,
        ItemSortType.Rarity => (long)item.Master!.Rarity,
        ItemSortType.Stock => item.Item?.Stock ?? 0,
        ItemSortType.ItemType => GetSpecialOrder(item.Master!.Type),
        ItemSortType.Favorite => item.IsFavorite ? 1 : 0,
        _ => 0,
    };
}
