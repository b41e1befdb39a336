/*
 * Names the requests a profile's buttons can make, numbered by position from Other at 0, so
 * inserting one shifts those behind it.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>What a profile's buttons ask for.</summary>
public enum ProfileActionType
{
    Other, Edit, Visit, Gift, RequestFriend, RequestCancelFriend, ApproveFriend, PeloraNote, FriendList, WishList, EquipList, Album, Badge,
    VoziYell, SelectFriendTag, FriendPoint, ReceivedLike, FleaMarketVisit, Pelorin1Profile, Pelorin2Profile,
}
