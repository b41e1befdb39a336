/*
 * Makes one row item for each entry of rows and gives it the whole list, from which UpdateData
 * later picks by index.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.EventTicketLottery;

public sealed class EventTicketLineupLayout : LayoutGroupScrollRect
{
    [FromTemplate] EventTicketLineupLayoutRowItem rowTemplate = null!;

    public void Setup(GetLotteryReply pictures, IReadOnlyList<EventTicketLotteryRowInfo> rows, Action<ItemAmount> onSelect) =>
        Initialize(rows.Count, rowTemplate, row => row.Initialize(pictures, rows, onSelect), clear: true);
}
