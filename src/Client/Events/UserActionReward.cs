namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Items;

/// <summary>What one action of the player brought.</summary>
public sealed class UserActionReward
{
    /// <summary>All but the event tickets.</summary>
    public List<UserItemData> List { get; } = [];
    public List<UserItemData> EventTickets { get; } = [];

    public void Marge(UserActionReward other)
    {
        List.AddRange(other.List);
        EventTickets.AddRange(other.EventTickets);
    }
}
