/*
 * Fills a yes-or-no question from one fruit row and returns the answer that its base class waits
 * for.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>Asks whether to hand the fruit to the avatars, who wait behind it.</summary>
[Screen(SubLayerType.BadgeCreateConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class FruitBadgeCreateConfirm : BadgeQuestionPopup
{
    [FromTemplate] Q7Image thumbImage = null!;
    [FromTemplate] Q7Image confirmThumbImage = null!;
    [FromTemplate] Label amountLabel = null!;
    [FromTemplate] Label needAmountLabel = null!;

    public override bool UseCurtain => false;

    public Task<bool> AskAsync(FruitItemData row)
    {
        thumbImage.ShowSmall(row.Tree.FruitId, ItemCategory.PelorinFruit);
        confirmThumbImage.ShowSmall(row.Tree.FruitId, ItemCategory.PelorinFruit);
        // With 12 fruits in hand and 10 needed, the labels read x12 and x10.
        amountLabel.Text = $"x{row.HavingFruitAmount}";
        needAmountLabel.Text = $"x{row.Tree.NeedFruit}";
        // Comes after the filling, so the buttons answer for this row.
        return WaitForAnswerAsync();
    }
}
