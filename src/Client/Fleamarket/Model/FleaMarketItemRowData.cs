namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Master;

/// <summary>One shelf. Those past the last listing have no goods.</summary>
public sealed record FleaMarketItemRowData(
    IReadOnlyList<FleaMarketItemRowData.Entry> Entries, bool IsCancelDisplayMode, string ShelfImageUrl, string StandImageUrl)
{
    public sealed record Entry(FleaMarketItemInfo Info, ClientItemMst? Master, Observable<WishType> Wished, bool IsOwned);
}
