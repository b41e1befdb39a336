/*
 * Cuts each layer's prizes into rows of at most four that carry the layer's rank: six prizes make
 * a row of four and one of two, and no prizes make no row.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Proto.Master;

/// <summary>One board of the lottery's shelf, with prizes of one rank.</summary>
public sealed record EventTicketLotteryRowInfo(int Rarity, IReadOnlyList<ItemAmount> CellInfos)
{
    const int CellsPerRow = 4;

    public static List<EventTicketLotteryRowInfo> Of(IEnumerable<LotteryItemLayer> layers, Func<string, ClientItemMst?> findItem) =>
    [
        .. from layer in layers
           from cells in ItemAmount.Of(layer.ItemList, findItem).Chunk(CellsPerRow)
           select new EventTicketLotteryRowInfo(layer.Rank, cells),
    ];
}
