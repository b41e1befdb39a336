namespace Varnel.Ostrel.Shop;

/// <summary>What a theme offers. The kinds of store have the names of their <see cref="Proto.StoreType"/>.</summary>
public enum ThemeIconType
{
    Unknown,
    Fashion,
    FashionA,
    FashionB,
    Pot,
    Mix,
    FashionPair,
    LuckyBag,
    LuckyBagQuenlow,
    BrandStore,
    BrandStoreCart,
    BrandStoreSingle,
    ZoridoStore,
    EventTicketLottery,
    ReproductGachaEvent,
    CampEvent,
    LuckyBagChoice,
}
