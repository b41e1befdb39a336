/*
 * Converts between closet lists and item types by casting the number, so both enums must keep
 * equal numbers for what is worn. The questions about a category are passed on to the checks of
 * ItemType after conversion. Outfit lists have no item type and are asked about as None.
 */
namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

public static class DetailCategoryExtension
{
    /// <summary>
    /// Also defines what counts as a group, through IsCoordGroup. A new group missing here would
    /// get -1 as its index and be cast to an item type. CoordAll is left out on purpose of its own
    /// check in ToItemType.
    /// </summary>
    public static readonly IReadOnlyDictionary<DetailCategory, int> IndexByCoordGroupType = new Dictionary<DetailCategory, int>
    {
        [DetailCategory.CoordGroupA] = 0,
        [DetailCategory.CoordGroupB] = 1,
        [DetailCategory.CoordGroupC] = 2,
        [DetailCategory.CoordGroupD] = 3,
        [DetailCategory.CoordGroupE] = 4,
    };

    /// <summary>None for all that isn't worn, perfumes too.</summary>
    public static DetailCategory ToDetailCategory(this ItemType type) => type.IsFashionType() ? (DetailCategory)type : DetailCategory.None;

    /// <summary>
    /// The outfit lists must be caught before the cast: CoordGroupC, for example, would become the
    /// item type number 9003. Other categories keep their number, so Tops gives 200.
    /// </summary>
    public static ItemType ToItemType(this DetailCategory category) =>
        category == DetailCategory.CoordAll || category.IsCoordGroup() ? ItemType.None : (ItemType)category;

    public static bool IsFashionType(this DetailCategory category) => category.ToItemType().IsFashionType();
    public static bool IsClothType(this DetailCategory category) => category.ToItemType().IsClothType();
    public static bool IsFaceAccessoryType(this DetailCategory category) => category.ToItemType().IsFaceAccessoryType();
    public static bool IsAccessoryType(this DetailCategory category) => category.ToItemType().IsAccessoryType();
    public static bool IsHairType(this DetailCategory category) => category.ToItemType().IsHairType();
    public static bool IsFaceType(this DetailCategory category) => category.ToItemType().IsFaceType();
    public static bool IsCoordGroup(this DetailCategory category) => IndexByCoordGroupType.ContainsKey(category);

    /// <summary>-1 for all but the five groups.</summary>
    public static int ToCoordGroupIndex(this DetailCategory category) => IndexByCoordGroupType.GetValueOrDefault(category, -1);
}
