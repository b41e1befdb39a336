/*
 * Pairs a filter for used items with one for obtained items and lists, for each tab, the choices
 * with their labels. The order of the lists matters: the filter sheet spawns its toggles in it,
 * and both its reset and the model take the first entry as the one without a restriction. Being a
 * record struct, two filters are equal when both values are, which is how the sheet finds the
 * toggle to switch on.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>Narrows the history of items to one purpose or to one source. The value of the other tab is none.</summary>
public readonly record struct ItemHistoryFilterType(
    ItemHistoryUseFilterType UseFilterType = default, ItemHistoryGetFilterType GetFilterType = default)
{
    static readonly (ItemHistoryFilterType Filter, string Name)[] sources =
    [
        (new(GetFilterType: ItemHistoryGetFilterType.GetAll), "すべて"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetGacha), "ガチャ"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetShop), "ショップ"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetLoginBonus), "ログインボーナス"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetCare), "お世話"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetHarvest), "収穫"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetGift), "ギフト"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetSharingFruit), "おすそわけ"),
        (new(GetFilterType: ItemHistoryGetFilterType.GetOther), "その他"),
    ];

    static readonly (ItemHistoryFilterType Filter, string Name)[] purposes =
    [
        (new(ItemHistoryUseFilterType.UseAll), "すべて"),
        (new(ItemHistoryUseFilterType.UseGift), "ギフト"),
        (new(ItemHistoryUseFilterType.UseBadge), "バッジ"),
        (new(ItemHistoryUseFilterType.UseSharingFruit), "おすそわけ"),
        (new(ItemHistoryUseFilterType.UseOther), "その他"),
    ];

    /// <summary>
    /// Depends on the order of the enum values: a narrowing choice must lie above its All, and the
    /// default that fills the other tab's value must not.
    /// </summary>
    public bool IsFiltering => UseFilterType > ItemHistoryUseFilterType.UseAll || GetFilterType > ItemHistoryGetFilterType.GetAll;

    /// <summary>The filters of a tab. The first lets everything pass.</summary>
    public static IReadOnlyList<(ItemHistoryFilterType Filter, string Name)> ChoicesOf(ItemHistorySearchType searchType) =>
        searchType == ItemHistorySearchType.Use ? purposes : sources;
}
