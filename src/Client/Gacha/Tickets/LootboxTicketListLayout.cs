/*
 * Gives each row object the whole list, from which it picks its entry by index.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>A row for each held ticket.</summary>
public sealed class LootboxTicketListLayout : LayoutGroupScrollRect
{
    [FromTemplate] LootboxTicketListItem rowTemplate = null!;

    public void Setup(IReadOnlyList<TicketRow> rows) => Initialize(rows.Count, rowTemplate, row => row.Initialize(rows), clear: true);
}
