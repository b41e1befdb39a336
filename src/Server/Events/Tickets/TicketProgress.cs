namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Server.World;

/// <summary>What a player has done in one week of the lottery or the camp.</summary>
public sealed class TicketProgress : Document
{
    public int TreeActions { get; set; }
    public int UsedTickets { get; set; }
    public DateOnly TurnedOn { get; set; }

    /// <summary>The tickets made of fruit on that day.</summary>
    public int Exchanged { get; set; }
    public DateOnly ExchangedOn { get; set; }

    /// <summary>By the catalog's entries.</summary>
    public Dictionary<string, int> Bought { get; set; } = [];
}
