/*
 * Stands for a tag's order with a single toggle, as it has no reverse direction. Setup must come
 * before SetToggles and OrderParam, since the order type is given there and not by the template.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>The order that puts one tag's friends first.</summary>
public sealed class FriendListTagOrderItem : Component, IFriendOrderItem
{
    [FromTemplate] Q7Toggle toggle = null!;
    [FromTemplate] FriendTagItem tagItem = null!;
    [FromTemplate] Label nameLabel = null!;

    FriendOrderType orderType;

    public FriendOrderParam OrderParam => new() { Type = orderType };
    public bool IsToggled => toggle.On;

    public void Setup(FriendOrderType type, FriendTagID tag, string name)
    {
        orderType = type;
        tagItem.Setup(tag);
        nameLabel.Text = name;
    }

    /// <summary>
    /// The direction is ignored, and OrderParam leaves Reverse at its default of false.
    /// </summary>
    public void SetToggles(FriendOrderType type, bool reverse)
    {
        if (type == orderType) toggle.SetIsOnWithoutNotify(true);
    }
}
