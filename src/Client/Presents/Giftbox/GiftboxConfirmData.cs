namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The totals of one group of gifts.</summary>
/// <param name="TotalValue">The sum of their quantities.</param>
/// <param name="TotalCount">How many gifts they are.</param>
public sealed record GiftboxConfirmData(int TotalValue, int TotalCount, bool HasLimitedItem)
{
    /// <summary>Groups without gifts are left out.</summary>
    public static Dictionary<GiftboxConfirmType, GiftboxConfirmData> Gather(IEnumerable<GiftboxData> gifts) =>
        gifts.GroupBy(gift => GroupOf(gift.ItemMst), gift => gift.Info).ToDictionary(
            group => group.Key,
            group => new GiftboxConfirmData(group.Sum(gift => gift.Qty), group.Count(), group.Any(gift => gift.IsTimeLimitedItem)));

    static GiftboxConfirmType GroupOf(ClientItemMst? item) => item?.Category switch
    {
        ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume or ItemCategory.PelorinFruit => GiftboxConfirmType.ITEM,
        ItemCategory.CurrencyVozi => item.Type == ItemType.CurrencyZorido ? GiftboxConfirmType.ZORIDO : GiftboxConfirmType.VOZI,
        ItemCategory.GachaTicket => GiftboxConfirmType.GACHA_TICKET,
        _ => GiftboxConfirmType.OTHERS,
    };
}
