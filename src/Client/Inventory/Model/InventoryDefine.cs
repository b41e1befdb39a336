/*
 * Turns the sub-category chosen in the inventory into the item types to list. One table maps a
 * sub-category to its single type, and a second maps the group tabs to arrays collected from the
 * first by ranges of the enum. InventoryModel passes the result of GetItemTypes to its sorting
 * parameter before it sorts a tab. The tables are filled once, when the class is first used, and
 * the class itself never changes them afterwards.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The item types that each sub-category lists. Hair is listed whole, never by its parts.</summary>
public static class InventoryDefine
{
    /// <summary>
    /// The groups below take their types from here too. A sub-category that falls inside one of
    /// their ranges but has no entry here would put the default ItemType into that group.
    /// </summary>
    static readonly Dictionary<SubCategory, ItemType> categoryToItemType = new()
    {
        [SubCategory.ONEPIECE] = ItemType.Onepiece,
        [SubCategory.TOPS] = ItemType.Tops,
        [SubCategory.BOTTOMS] = ItemType.Bottoms,
        [SubCategory.SHOES] = ItemType.Shoes,
        [SubCategory.OUTER] = ItemType.Outer,
        [SubCategory.INNER] = ItemType.Inner,
        [SubCategory.HAIR] = ItemType.Hair,
        [SubCategory.ACCESSORY_HAIR] = ItemType.AccessoryHair,
        [SubCategory.ACCESSORY_HEAD] = ItemType.AccessoryHead,
        [SubCategory.ACCESSORY_FACE] = ItemType.AccessoryFace,
        [SubCategory.ACCESSORY_RIGHT] = ItemType.AccessoryRight,
        [SubCategory.ACCESSORY_LEFT] = ItemType.AccessoryLeft,
        [SubCategory.ACCESSORY_BODY] = ItemType.AccessoryBody,
        [SubCategory.ACCESSORY_BACK] = ItemType.AccessoryBack,
        [SubCategory.ACCESSORY_SKIN] = ItemType.AccessorySkin,
        [SubCategory.ACCESSORY_EYEMASK] = ItemType.AccessoryEyemask,
        [SubCategory.PERFUME] = ItemType.Perfume,
        [SubCategory.EYE] = ItemType.Eye,
        [SubCategory.MOUTH] = ItemType.Mouth,
        [SubCategory.CHEEK] = ItemType.Cheek,
        [SubCategory.EYE_BROW] = ItemType.EyeBrow,
        [SubCategory.NOSE] = ItemType.Nose,
        [SubCategory.FACE] = ItemType.Face,
        [SubCategory.POT] = ItemType.Pot,
        [SubCategory.GROUND] = ItemType.Ground,
        [SubCategory.TREE] = ItemType.Tree,
        [SubCategory.BATH] = ItemType.Bath,
        [SubCategory.BED] = ItemType.Bed,
        [SubCategory.TOILET] = ItemType.Toilet,
        [SubCategory.RUG] = ItemType.Rug,
        [SubCategory.DECO_LEFT] = ItemType.DecoLeft,
        [SubCategory.DECO_CENTER] = ItemType.DecoCenter,
        [SubCategory.DECO_RIGHT] = ItemType.DecoRight,
        [SubCategory.FENCE] = ItemType.Fence,
        [SubCategory.FRAME] = ItemType.Frame,
        [SubCategory.SKY] = ItemType.Sky,
        [SubCategory.SKY_DECO_TOP] = ItemType.SkyDecoTop,
        [SubCategory.SKY_DECO_BTM] = ItemType.SkyDecoBottom,
        [SubCategory.SOUND] = ItemType.Sound,
        [SubCategory.SELF_MOTION] = ItemType.SelfMotion,
        [SubCategory.FRUIT] = ItemType.Fruit,
    };

    /// <summary>
    /// Static fields are set in the order they are written. These three must stay below the table
    /// that Between reads and above the one that uses them, or the class fails to initialise.
    /// </summary>
    static readonly ItemType[] fashion = Between(SubCategory.ONEPIECE, SubCategory.PERFUME);
    static readonly ItemType[] face = Between(SubCategory.EYE, SubCategory.FACE);
    static readonly ItemType[] pot = Between(SubCategory.POT, SubCategory.SELF_MOTION);

    /// <summary>
    /// THEME_ALL ends its pot range at SKY_DECO_BTM, whereas pot runs on to SELF_MOTION. ALL adds
    /// Fruit by hand.
    /// </summary>
    static readonly Dictionary<SubCategory, ItemType[]> categoryToItemTypes = new()
    {
        [SubCategory.FASHION_ALL] = fashion,
        [SubCategory.FACE_ALL] = face,
        [SubCategory.POT_ALL] = pot,
        [SubCategory.THEME_ALL] = [.. fashion, .. face, .. Between(SubCategory.POT, SubCategory.SKY_DECO_BTM)],
        [SubCategory.ALL] = [.. fashion, .. face, .. pot, ItemType.Fruit],
    };

    /// <summary>None for a sub-category of several types.</summary>
    public static ItemType GetItemType(SubCategory subCategory) => categoryToItemType.GetValueOrDefault(subCategory);

    /// <summary>
    /// A group gives the shared array from the table, so callers must not write to it. Any other
    /// sub-category gives a new array of one: HAIR gives [Hair], and one in neither table gives the
    /// default ItemType, not an empty array.
    /// </summary>
    public static ItemType[] GetItemTypes(SubCategory subCategory) =>
        categoryToItemTypes.GetValueOrDefault(subCategory) ?? [GetItemType(subCategory)];

    /// <summary>False for every sub-category of a single type.</summary>
    public static bool ContainsItemType(ItemType itemType, SubCategory subCategory) =>
        categoryToItemTypes.TryGetValue(subCategory, out var types) && types.Contains(itemType);

    /// <summary>
    /// Both ends are included, and the enum's numeric values decide what lies between them.
    /// Renumbering SubCategory or inserting a member can therefore change the groups.
    /// </summary>
    static ItemType[] Between(SubCategory first, SubCategory last) =>
        [.. Enum.GetValues<SubCategory>().Where(category => category >= first && category <= last).Select(GetItemType)];
}
