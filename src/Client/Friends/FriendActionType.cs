namespace Varnel.Ostrel.Friends;

/// <summary>What a button of a row asks for.</summary>
public enum FriendActionType
{
    Profile, FriendVisit, ReturnVisit, Delete, RequestCancel, Accept, Reject, Request, UnBlock, FriendSelect, SendVozi, ReciveVozi,
    ReturnVozi, UnlockDown, TagSelect, PeloraNoteMention, ReceiveInvitation, AnyoneVisit, FleaMarketFriendVisit, TreeFriendVisit,
}
