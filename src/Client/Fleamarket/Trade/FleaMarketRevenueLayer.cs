namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;

/// <summary>Lists what has been sold, and what each item has brought. Its button is the only way on.</summary>
[Screen(SubLayerType.FleaMarketRevenueLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class FleaMarketRevenueLayer : AbstractSubLayer
{
    [FromTemplate] Label itemCountLabel = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] LuckyBagResultItem rowTemplate = null!;
    [FromTemplate] Q7Button confirmButton = null!;

    /// <summary>Ends when the player has confirmed the list, and it has closed.</summary>
    public async Task ShowAsync(IReadOnlyList<(UserItemData Item, int Profit)> sales)
    {
        itemCountLabel.Text = $"- {sales.Count}アイテム -";
        foreach (var (item, profit) in sales)
        {
            var row = rowTemplate.Spawn(scrollRect.Content);
            row.Setup(item, profit);
        }

        // A short list makes a low popup.
        Layout.Now(scrollRect.Content);
        Box.Grow -= new Vector2(0, Math.Max(0, scrollRect.Box.Rect.Height - scrollRect.Content.Rect.Height));
        await confirmButton.Clicked.Where(_ => IsStill).FirstAsync(Gone);
        Close();
    }

    protected override void OnBack(BackReason reason) { }
}
