/*
 * Fills a sheet for one bonus step with its box image, numbered title and panels, handing the item
 * lookup and both tap callbacks on to ShowBillingBonus.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>What one bonus step brings. The sheet is as high as its panels.</summary>
[Screen(SubLayerType.VoziPurchaseBonusList, LayerType.Middle, LayerStyle.Sheet)]
public sealed class VoziPurchaseBonusList : AbstractSubLayer
{
    [FromTemplate] Q7RawImage boxImage = null!;
    [FromTemplate] Label titleLabel = null!;
    [FromTemplate] ShowBillingBonus billingBonus = null!;

    public void Setup(
        int index, BonusInfo step, Func<string, ClientItemMst?> getMaster,
        Action<MonthBonusDistItemType, string, string> onTapItem, Action<MonthBonusType, string> onTapBonusItem)
    {
        // Not awaited, so title and panels are set without waiting for the image.
        boxImage.SetTextureAsync(step.CloseIconUrl, setNativeSize: false);
        // The index counts from zero: 0 reads BONUS1.
        titleLabel.Text = $"BONUS{index + 1}報酬";
        billingBonus.NormalDisplay(step, getMaster, onTapItem, onTapBonusItem);
    }
}
