/*
 * Stands for one order type with a toggle for each direction, and reads the chosen direction back
 * from them.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>An order in its two directions.</summary>
public sealed class FriendListOrderItem : Component, IFriendOrderItem
{
    [FromTemplate] Q7Toggle nonReverseToggle = null!;
    [FromTemplate] Q7Toggle reverseToggle = null!;
    [FromTemplate] FriendOrderType orderType;

    /// <summary>
    /// Means something only while IsToggled is true: with both toggles off, Reverse would still
    /// come out as true.
    /// </summary>
    public FriendOrderParam OrderParam => new() { Type = orderType, Reverse = !nonReverseToggle.On };
    public bool IsToggled => nonReverseToggle.On || reverseToggle.On;

    public void SetToggles(FriendOrderType type, bool reverse)
    {
        // Another type leaves both toggles as they are.
        if (type == orderType) (reverse ? reverseToggle : nonReverseToggle).SetIsOnWithoutNotify(true);
    }
}
