namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Leads from the orders of friend lists to their tags and names, and back.</summary>
public interface IFriendOrderTypeFinder
{
    /// <summary>The order that puts a tag's friends first; the order of befriending if there is none.</summary>
    FriendOrderType FindFriendOrderTypeBy(FriendTagID tagId);

    bool TryGetFriendTagBy(FriendOrderType orderType, out FriendTagID tagId);

    bool TryGetFriendOrderNameBy(FriendOrderType orderType, out string orderName, string defaultName = "");
}
