/*
 * Fills the popup in one pass from the server's reply and the player's current level. A needed
 * experience below 1 marks the highest level, and this test picks the visible root, the full gauge
 * and the content height. ShowRewards fills both reward lists, and its result decides whether each
 * section is visible.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Shows how far the next level is, what it brings, and what the next special level brings.</summary>
[Screen(SubLayerType.LevelUpBonusLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class LevelUpBonusLayer : AbstractSubLayer
{
    [FromTemplate] Node maxLvRoot = null!;
    [FromTemplate] Node normalRoot = null!;
    [FromTemplate] Slider lvGauge = null!;
    [FromTemplate] Label lvText = null!;
    [FromTemplate] Label remainText = null!;
    [FromTemplate] ItemInfoRow rowTemplate = null!;
    [FromTemplate] Node nextRewardRoot = null!;
    [FromTemplate] Node pickupRewardRoot = null!;
    [FromTemplate] Label pickupLabel = null!;
    [FromTemplate] ScrollView contentRoot = null!;

    [FromTemplate] float normalContentHeight, maxLvContentHeight;

    /// <param name="onTap">Gets the item and the quantity of a tapped reward.</param>
    public void Setup(
        LevelInfoReply levelUpInfo, LevelInfo currentLevelInfo, Func<string, ClientItemMst?> getMaster, Action<string, int>? onTap)
    {
        var isMax = currentLevelInfo.NeedExp < 1;
        // The cast keeps the fraction for rounding up: 65 missing points at 10 a time give 6.5,
        // shown as 7. Math.Max prevents a division by zero.
        var remaining = MathF.Ceiling((float)(currentLevelInfo.NeedExp - currentLevelInfo.Exp) / Math.Max(1, levelUpInfo.Exp));
        maxLvRoot.Active = isMax;
        normalRoot.Active = !isMax;
        lvText.Text = $"Lv.{currentLevelInfo.Level}";
        remainText.Text = $"水やり・収穫あと　{(int)remaining}回";
        // NeedExp can be 0 at the highest level, so the gauge is filled there without dividing.
        lvGauge.Value = isMax ? 1 : (float)currentLevelInfo.Exp / currentLevelInfo.NeedExp;
        pickupLabel.Text = $"Lv.{levelUpInfo.PickupLv} レベルアップボーナス";
        nextRewardRoot.Active = rowTemplate.ShowRewards(nextRewardRoot, levelUpInfo.Rewards, getMaster, OnTap);
        pickupRewardRoot.Active = rowTemplate.ShowRewards(pickupRewardRoot, levelUpInfo.Pickup, getMaster, OnTap);

        contentRoot.Box.Resize(contentRoot.Box.Rect.Size with { Y = isMax ? maxLvContentHeight : normalContentHeight });
        // Counted after both lists are filled; scrolling needs two rows in at least one of them.
        contentRoot.Enabled = RowsIn(nextRewardRoot) > 1 || RowsIn(pickupRewardRoot) > 1;

        static int RowsIn(Node list) => list.Below<ItemInfoRow>().Count;

        void OnTap(Reward reward) => onTap?.Invoke(reward.ItemId, reward.Qty);
    }
}
