/*
 * Lists the keys under which TemporaryData keeps its values. The numbers follow from the order, so
 * an unset key equals Review and not "none".
 */
namespace Varnel.Ostrel;

/// <summary>The entries of the session store.</summary>
public enum TemporaryKey
{
    Review,
    CameraZoom,
    SchemeParameter,
    VisitType,
    LastCanMakeFruit,
    AppTrackingChecked,
    FirstRandomTutorial,
    TryOnData,
    ClosedGachaFilter,
    ReproductGachaEvent,
    FirstFureaiItem,
    FromTitleToPot,
    PhotoBoothId,
    FriendFilterParam,
    GetItemSRByGacha,
    GetItemSRByLuckyBag,
    SuccessedExchange,
    LastTipsId,
    FleaMarketEventInfoCache,
}
