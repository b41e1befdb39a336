/*
 * Keeps the ids of themes whose story has shown, in lists by kind of store, which ShopModel checks
 * and saves.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;

/// <summary>The stories that have played by themselves on this device.</summary>
[Serializable]
public sealed class ShowedStories
{
    public List<string> gacha = [], luckyBag = [], store = [], eventTicket = [], vipMonth = [];

    /// <summary>
    /// Gives the list itself and no copy, as the caller adds to it before saving the record. Null
    /// means that this kind's stories don't play by themselves.
    /// </summary>
    public List<string>? ListOf(StoreType type) => type switch
    {
        StoreType.Gacha or StoreType.ReproductGachaEvent => gacha,
        StoreType.LuckyBag or StoreType.LuckyBagQuenlow or StoreType.LuckyBagChoice => luckyBag,
        StoreType.BrandStore or StoreType.ZoridoStore or StoreType.BrandStoreCart or StoreType.BrandStoreSingle => store,
        StoreType.EventTicketLottery or StoreType.CampEvent => eventTicket,
        _ => null,
    };
}
