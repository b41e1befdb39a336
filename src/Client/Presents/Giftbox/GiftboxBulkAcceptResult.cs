namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Items;

/// <summary>Lists what "receive all" has brought.</summary>
[Screen(SubLayerType.GiftboxBulkAcceptResult, LayerType.Front, LayerStyle.Popup)]
public sealed class GiftboxBulkAcceptResult : AbstractSubLayer
{
    [FromTemplate] GiftboxBulkAcceptResultLayout layout = null!;
    [FromTemplate] Label claimedAmountText = null!;

    /// <summary>The popup is made for so many rows, and shrinks for fewer.</summary>
    [FromTemplate] int visibleRows;
    [FromTemplate] float rowHeight;

    public void Setup(IReadOnlyList<UserItemData> items, bool isAllOpened, int openedCount)
    {
        claimedAmountText.Text = $"{(isAllOpened ? "" : "一部を除いた")}{openedCount}件のギフトを受け取りました";
        Box.Grow -= new Vector2(0, Math.Max(0, visibleRows - items.Count) * rowHeight);
        layout.Setup(items);
    }
}
