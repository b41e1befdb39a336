/*
 * Sorts lists of items by a key made once for each item. Execute has KeyOf build the keys, sorts
 * the items' places by them and turns the result round for a descending list. PrimaryKey supplies
 * the chosen criterion; ties go on to time, type rank, release, order and id, in that sequence.
 * The type ranks come from one static table, indexed once for each of its two columns. No call
 * leaves state behind, so calls don't depend on one another.
 */
namespace Varnel.Ostrel.Items;

using System.Runtime.CompilerServices;
using Varnel.Ostrel.Proto;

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
    /// Must stay below the table, as static fields are initialised from top to bottom. Two types
    /// may share a rank, as the two with 10034 do, but a type listed twice would make ToDictionary
    /// throw and the class unusable.
    /// </summary>
    static readonly Dictionary<int, long> defaultTypeOrder = orders.ToDictionary(order => (int)order.Type, order => order.Default);
    static readonly Dictionary<int, long> specialTypeOrder = orders.ToDictionary(order => (int)order.Type, order => order.Special);

    /// <summary>Types without a rank come after all others.</summary>
    public static long GetDefaultOrder(ItemType type) => RankIn(defaultTypeOrder, type);

    /// <summary>
    /// Here only the ItemType sort uses these ranks: ascending, Eye (1) comes before Hair (10) and
    /// Tops (20), whereas by default rank Tops (2) precede Eye (31).
    /// </summary>
    public static long GetSpecialOrder(ItemType type) => RankIn(specialTypeOrder, type);

    /// <summary>
    /// A descending list is the ascending one turned round, but its newest items and smallest orders come first all the same.
    /// </summary>
    public static IEnumerable<T> Execute<T>(IEnumerable<T> items, ItemSortingParameter param) where T : ISortingItem
    {
        // Reads the source once and at the call, not when the result is enumerated. An empty
        // source gives an empty result.
        var all = items.ToArray();
        var keys = new SortKey[all.Length];
        for (var place = 0; place < all.Length; place++) keys[place] = KeyOf(all[place], param);
        // Places are sorted instead of items, so that keys and items stay put and share an index.
        // Array.Sort isn't stable; the place itself settles equal keys.
        var places = Enumerable.Range(0, all.Length).ToArray();
        Array.Sort(places, ByKeys(keys));
        // This turns every part of the key round, including the input order of equal keys. KeyOf
        // offsets it for release and order.
        if (!param.Ascending) Array.Reverse(places);
        return Array.ConvertAll(places, place => all[place]);
    }

    /// <summary>Compares places by their keys; equal ones keep their order.</summary>
    static Comparison<int> ByKeys(SortKey[] keys) => [MethodImpl(MethodImplOptions.AggressiveOptimization)] (one, other) =>
        keys[one].CompareTo(keys[other]) is not 0 and var order ? order : one - other;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static SortKey KeyOf(ISortingItem item, ItemSortingParameter param)
    {
        var type = param.SortType;
        // Cancels the later reversal. With equal rarity and starts of 100 and 200, an ascending
        // list gets release keys -100 and -200, so 200 leads; a descending one gets 100 and 200,
        // and 200 leads once reversed.
        var direction = param.Ascending ? 1 : -1;
        // A master record is required. The player's item may be missing, and then its time and
        // stock count as 0.
        var master = item.Master!;
        // The rank is negated but not multiplied by the direction: Onepiece gets -1 and Tops -2,
        // so Onepiece leads a descending list and follows in an ascending one.
        return new(
            PrimaryKey(type, item),
            Time: type == ItemSortType.Favorite ? item.Item?.UpdateTime ?? 0 : 0,
            Rank: type is ItemSortType.ItemType or ItemSortType.Recommend ? 0 : -GetDefaultOrder(master.Type),
            Release: type is ItemSortType.Rarity or ItemSortType.Stock or ItemSortType.ItemType ? -direction * master.StartAt : 0,
            Order: direction * master.Order,
            master.Id);
    }

    /// <summary>
    /// MaxValue lies beyond every rank in the table and can still be negated without overflow,
    /// which KeyOf relies on.
    /// </summary>
    static long RankIn(Dictionary<int, long> ranks, ItemType type) => ranks.TryGetValue((int)type, out var rank) ? rank : long.MaxValue;

    /// <summary>
    /// Matches single sort types only. None or a combination such as Get with Release (3) gives 0
    /// for all items, which leaves the order to type rank, order and id.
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

    /// <summary>All that decides an item's place, copied side by side: a long list is sorted without a look at its records.</summary>
    readonly record struct SortKey(long Primary, long Time, long Rank, long Release, int Order, string Id)
    {
        // A sort is over before the runtime would think of optimising it.
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public int CompareTo(in SortKey other) =>
            Primary != other.Primary ? Primary.CompareTo(other.Primary)
            : Time != other.Time ? Time.CompareTo(other.Time)
            : Rank != other.Rank ? Rank.CompareTo(other.Rank)
            : Release != other.Release ? Release.CompareTo(other.Release)
            : Order != other.Order ? Order.CompareTo(other.Order)
            : string.CompareOrdinal(Id, other.Id);
    }
}
