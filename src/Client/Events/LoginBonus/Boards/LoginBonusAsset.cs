/*
 * Builds a board on fixed anchors and then plays today's stamp. Setup compares each cell's number
 * with the current one to choose between a flower, a reward and a waiting stamp, and keeps the
 * stamp with its flower in one field. PlayRewardAnimationAsync takes that pair out and runs it, so
 * it has something to play only after a Setup that prepared one.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>The calendar board: a flower for each past day, its reward for each day to come.</summary>
public sealed class LoginBonusAsset : Component, ILoginBonusAsset
{
    static readonly Vector3 FlowerScale = new(0.95f, 0.95f, 1);

    /// <summary>Cells beyond these anchors aren't drawn.</summary>
    [FromTemplate] Box[] rewardList = [];
    [FromTemplate] LoginBonusRewardItem rewardCell = null!;
    [FromTemplate] Animator normalFlowerTemplate = null!;
    [FromTemplate] Animator specialFlowerTemplate = null!;
    [FromTemplate] LoginBonusCellEffect cellEffectTemplate = null!;

    (LoginBonusCellEffect Effect, Animator Flower)? waiting;

    [FromTemplate] public Node EffectCompletionTemplate { get; private set; } = null!;

    public Node RootObject => Node;

    public void Setup(IReadOnlyList<CellInfo> rewards, LogboInfoV2 userLoginBonus, IReadOnlyList<Avorin> avorins)
    {
        var today = userLoginBonus.CurrentCellNo;
        // Zip pairs by position and stops at the shorter list.
        foreach (var (cell, anchor) in rewards.Zip(rewardList))
        {
            if (cell.CellNo == today && cell.PelorinView) BoardPieces.SetupAvorins(avorins, anchor);

            // If today is 5, cell 4 gets a flower and cell 6 its reward. Cell 5 gets the stamp if
            // there are received items; without them it falls through to a plain flower.
            if (cell.CellNo == today && userLoginBonus.CellItemId.Count > 0) PrepareStamp(cell, anchor);
            else if (cell.CellNo > today) rewardCell.Spawn(anchor).Setup(cell);
            else CreateFlower(cell, anchor);
        }
    }

    public async Task PlayRewardAnimationAsync(CancellationToken token)
    {
        if (waiting is not var (effect, flower)) return;

        // Emptied before the first wait, so a second call ends at once instead of playing the
        // stamp again.
        waiting = null;
        await effect.Animator.PlayAsync("appear", token);
        effect.Animator.Play("none");
        await flower.PlayAsync("bloom", token);
        flower.Play("glitter");
    }

    void PrepareStamp(CellInfo cell, Box anchor)
    {
        var effect = cellEffectTemplate.Spawn(anchor);
        effect.Animator.Play("wait");
        // The reward hangs under the effect's own node, not the anchor, so it belongs to the stamp
        // that is played over it.
        rewardCell.Spawn(effect.CellParent).Setup(cell);
        var flower = CreateFlower(cell, anchor);
        flower.Play("none");
        waiting = (effect, flower);
    }

    Animator CreateFlower(CellInfo cell, Box anchor)
    {
        // Every type other than the normal one gets the special flower.
        var flower = (cell.CellType == LoginBonusDef.RewardTypeNormal ? normalFlowerTemplate : specialFlowerTemplate).Spawn(anchor);
        flower.Node.Scale = FlowerScale;
        return flower;
    }
}
