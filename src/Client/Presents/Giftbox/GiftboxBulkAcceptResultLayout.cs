/*
 * Passes the item count to the scroll base and gives its rows one shared list to index into.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Items;

/// <summary>The rows of the received items.</summary>
public sealed class GiftboxBulkAcceptResultLayout : LayoutGroupScrollRect
{
    [FromTemplate] GiftboxBulkAcceptResultItem rowTemplate = null!;

    public void Setup(IReadOnlyList<UserItemData> items) => Initialize(items.Count, rowTemplate, row => row.Source = items);
}
