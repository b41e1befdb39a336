namespace Varnel.Ostrel.Shop;

/// <summary>The headers of lottery and camp. The lottery has only the first.</summary>
[Flags]
public enum EventHeaders
{
    None = 0,
    Ticket = 1,
    CatalogTicket = 2,
    HowTo = 4,
    All = Ticket | CatalogTicket | HowTo,
}
