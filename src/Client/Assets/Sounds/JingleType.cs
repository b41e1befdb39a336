namespace Varnel.Ostrel;

/// <summary>Short tunes for what has happened. Each has the key of its sound.</summary>
public enum JingleType
{
    None,
    [Japanease("jingle_reward_nomal")] ItemGetNormal,
    [Japanease("jingle_reward_rare")] ItemGetRare,
    [Japanease("jingle_reward_srare")] ItemGetSuperRare,
    [Japanease("jingle_sleep")] Sleep,
    [Japanease("jingle_badge_create")] BadgeCreate,
    [Japanease("jingle_gift_recieve")] GiftReceive,
    [Japanease("jingle_gift_send")] GiftSend,
    [Japanease("jingle_shop_thunk")] ShopThank,
}
