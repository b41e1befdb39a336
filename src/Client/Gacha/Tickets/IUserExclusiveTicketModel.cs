namespace Varnel.Ostrel.Gacha;

/// <summary>Tickets that only one theme takes.</summary>
public interface IUserExclusiveTicketModel
{
    /// <summary>Follows a ticket's count, also before the player has any.</summary>
    ReadOnlyReactiveProperty<int> GetCountProperty(string itemId);

    /// <summary>The ticket that belongs to a shop.</summary>
    string? GetTicketId(string shopId);
}
