namespace Varnel.Ostrel.Gacha;

/// <summary>The tickets that pay for draws.</summary>
public interface IUserLootTicketModel
{
    ReadOnlyReactiveProperty<int> Total { get; }

    /// <summary>When the next of them ends; 0 without any.</summary>
    ReadOnlyReactiveProperty<long> ExpireAt { get; }

    IEnumerable<UserLootTicket> AllList { get; }
}
