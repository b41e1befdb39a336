namespace Varnel.Ostrel.Items;

/// <summary>Whose sort and filter settings these are. They are stored under the member's name.</summary>
public enum FilterUsingScene
{
    None,
    MyInventory,
    OthersInventory,
    PeloraNoteCreate,
    PeloraNoteSearch,
    PeloraNoteComment,
    AlbumSearch,
    Present,
    DreessUp,
    PotLayout,
    Catalog,
    ClosedGachaList,
    Recycle,
    FleaMarket,
    DressUpTheme,
    PotLayoutTheme,
    MyInventoryTheme,
    RecycleTheme,
    FleaMarketTheme,
    PresentTheme,
    PeloraNoteCreateTheme,
    PeloraNoteSearchTheme,
    PeloraNoteCommentTheme,
    AlbumSearchTheme,
}
