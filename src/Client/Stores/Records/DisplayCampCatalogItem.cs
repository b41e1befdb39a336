namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;

/// <summary>An entry of the camp's catalog. Its price is counted in the tickets of <paramref name="TicketId"/>.</summary>
public sealed record DisplayCampCatalogItem(
    DisplayParam DisplayParam, string TicketId, int BuyLimit, int BuyCount, int Quantity, string Description);
