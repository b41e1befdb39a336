namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An attached item, and whether it is wished for or offered.</summary>
public sealed record PeloraNoteItemInfo(PeloraNoteExchangeItemType ExchangeItemType, ClientItemMst ItemMst)
{
    public bool IsSelectedExchangeItemType() => ExchangeItemType != PeloraNoteExchangeItemType.All;
}
