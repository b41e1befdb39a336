namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>A row of the sorting sheet that stands for an order.</summary>
public interface IFriendOrderItem
{
    FriendOrderParam OrderParam { get; }
    bool IsToggled { get; }

    /// <summary>Switches itself on if this is its order. The rows are one group, so the others go off.</summary>
    void SetToggles(FriendOrderType type, bool reverse);
}
