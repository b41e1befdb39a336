namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>The item types that each tab lists. The catalog's sub-categories are the inventory's.</summary>
public static class Define
{
    static readonly Dictionary<CatalogCategory, SubCategory> Wholes = new()
    {
        [CatalogCategory.FASHION] = SubCategory.FASHION_ALL,
        [CatalogCategory.FACE] = SubCategory.FACE_ALL,
        [CatalogCategory.POT] = SubCategory.POT_ALL,
    };

    static readonly ItemType[] All = [.. Wholes.Values.SelectMany(InventoryDefine.GetItemTypes)];

    static readonly ItemType[] Debug =
    [
        ItemType.Fruit, ItemType.FruitBadge, ItemType.CurrencyVozi, ItemType.CurrencyZorido, ItemType.FunctionCoordinateFashion,
        ItemType.FunctionCoordinatePot, ItemType.FunctionAccessoryMaxUp, ItemType.FunctionMakeMaxUp, ItemType.FunctionHairAccessoryMaxUp,
        ItemType.FunctionFriendMaxUp, ItemType.FunctionPhotoMaxUp, ItemType.FunctionWishListMaxUp, ItemType.FunctionSaleItem,
        ItemType.FunctionShopInvitation, ItemType.GachaTicket1Day, ItemType.GachaTicket7Day, ItemType.GachaTicket3Day,
        ItemType.EventLotteryTicket, ItemType.ExclusiveTicket, ItemType.EventBivarsTourPoint, ItemType.EventBivarsTourPass,
        ItemType.EventBivarsTourExpUp,
    ];

    /// <summary>The first sub-category of each category that has some: all of it.</summary>
    public static IReadOnlyDictionary<CatalogCategory, SubCategory> FirstSubCategories => Wholes;

    /// <param name="subCategory">None for a category that has none.</param>
    public static ItemType[] GetItemTypes(CatalogCategory category, SubCategory subCategory) =>
        category == CatalogCategory.DEBUG ? Debug : subCategory == SubCategory.None ? All : InventoryDefine.GetItemTypes(subCategory);
}
