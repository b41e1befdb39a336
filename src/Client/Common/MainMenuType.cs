/*
 * Gives each destination of a home-screen button a fixed number. The numbers are written out, so a
 * member added in between doesn't shift the ones after it. A new destination takes a free number
 * in the block of its feature, and a new feature starts the next hundred, as 1501 follows 1401.
 */
namespace Varnel.Ostrel;

/// <summary>Where a button of the home screens leads, in hundreds by feature.</summary>
public enum MainMenuType
{
    /// <summary>
    /// A field that nobody set holds this too, since an enum's default is 0.
    /// </summary>
    Unknown = 0,
    Refresh = 1,
    HowToPlay = 2,
    Setting = 3,
    Title = 4,
    Information = 5,
    Survey = 6,
    Vozi = 7,
    /// <summary>
    /// Below 100 there are smaller blocks: general pages from 1, the player's own look and pot from
    /// 51, visits from 61.
    /// </summary>
    Dressup = 51,
    Potlayout = 52,
    VisitRandom = 61,
    VisitReturn = 62,
    VisitFriend = 63,
    VisitorList = 64,

    VipMonth = 101,
    PeloraTreeTicket = 103,

    Gacha = 201,
    ZoridoStore = 202,
    LimitedStore = 203,
    LootboxTicket = 204,
    EventTicketLottery = 205,
    ReproductGachaEvent = 206,
    CampEvent = 207,

    Profile = 301,
    Friend = 302,
    FriendAccepting = 303,
    FriendAllowed = 304,
    FriendSearch = 305,
    BlockList = 306,
    FriendTag = 307,

    Quest = 401,
    QuestMission = 402,
    QuestSpecial = 403,

    Inventory = 501,
    WishList = 502,
    WishListDuplicate = 503,
    Recycle = 504,
    ItemHistory = 505,
    Catalog = 551,

    Giftbox = 601,
    GiftSend = 602,
    Exchange = 603,

    FruitCollection = 701,
    SharingFruit = 702,

    NoteMyself = 801,
    NoteEveryone = 802,
    NoteFriend = 803,
    NoteClip = 804,
    NotePremiumOpen = 805,

    VoziYellSend = 901,
    VoziYellReceive = 902,

    MemoriesStories = 1001,
    MemoriesAlbum = 1002,
    MemoriesAlbumMyPelorin = 1003,

    InviteSend = 1101,
    InviteReceive = 1102,

    ReceivedLike = 1201,

    FleaMarketRandom = 1301,
    FleaMarketFriend = 1302,
    FleaMarketSelf = 1303,

    BivarsTour = 1401,

    Sns = 1501,
}
