/*
 * Selects which players the model loads, and with that the screen that shows them, the tabs below
 * and the sorting and filtering on offer.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>The kinds of lists of players.</summary>
public enum FriendListType
{
    Friend = 0,
    Applying = 1,
    Accepting = 2,
    Search = 3,
    Blocking = 5,
    Visitor = 6,
    FriendSelect = 7,
    SendVozi = 8,
    ReciveVozi = 9,
    LockDown = 10,
    ProfileSearch = 11,
    FriendTagFilter = 12,
    FriendTagAll = 13,
    PeloraNoteMention = 14,
    CompleteInvite = 15,
    Inviting = 16,
    Inviter = 17,
    FleaMarket = 18,
    Tree = 19,
}
