/*
 * Lays out a card for each reward and stamps the days reached. Setup spawns the cards, places them
 * by index and total, and remembers today's stamp for PlayRewardAnimationAsync, which uses it
 * once. The list of cards also serves GetDetailHitCell, so that finds nothing before Setup. The
 * curtain is independent of both.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>The board of a limited period: cards in centred rows of four, stamped one by one.</summary>
public sealed class LoginBonusLimitedAsset : Component, ILoginBonusAsset
{
    const float kCellPaddingX = 1.8f, kCellPaddingY = 2.6f;
    const int Columns = 4;
    const double CurtainSeconds = 0.1;

    [FromTemplate] Node rewardGroup = null!;
    [FromTemplate] LoginBonusLimitedRewardItem rewardCell = null!;
    [FromTemplate] LoginBonusCellEffect stampTemplate = null!;
    [FromTemplate] Node boxTemplateN = null!;
    [FromTemplate] Node boxTemplateR = null!;
    [FromTemplate] Node boxTemplateS = null!;
    [FromTemplate] WorldSprite extraCurtain = null!;

    readonly List<LoginBonusLimitedRewardItem> cells = [];
    LoginBonusCellEffect? currentStamp;

    [FromTemplate] public Node EffectCompletionTemplate { get; private set; } = null!;

    public Node RootObject => Node;

    /// <summary>
    /// Rows are centred around the origin, the last by its own number of cards. With 7 cards, index
    /// 0 is in a full row: x = 1.8 * (0 - 1.5) = -2.7, y = 2.6 * 0.5 = 1.3. Index 5 is the second
    /// of 3 in the last row: x = 0, y = -1.3.
    /// </summary>
    public static Vector3 GetCellPosition(int index, int total)
    {
        // Taking one off keeps a full last row from counting as another: 8 cards give 7 / 4 = 1,
        // so rows 0 and 1. Max covers a total of 0.
        var lastRow = Math.Max(total - 1, 0) / Columns;
        var (row, column) = Math.DivRem(index, Columns);
        var inRow = row < lastRow ? Columns : total - Columns * lastRow;
        return new(kCellPaddingX * (column - (inRow - 1) / 2f), kCellPaddingY * (lastRow / 2f - row), 0);
    }

    public void Setup(IReadOnlyList<CellInfo> rewards, LogboInfoV2 userLoginBonus, IReadOnlyList<Avorin> avorins)
    {
        var today = userLoginBonus.CurrentCellNo;
        cells.Clear();
        foreach (var (index, info) in rewards.Index())
        {
            var cell = rewardCell.Spawn(rewardGroup);
            cell.Setup(info, BoxOf(info.CellType));
            cell.Node.Position = GetCellPosition(index, rewards.Count);
            cells.Add(cell);
            if (info.CellNo == today && info.PelorinView) BoardPieces.SetupAvorins(avorins, cell.Box);
            // Days to come stay unstamped. Without received items no card is stamped, and no
            // current stamp is set.
            if (info.CellNo > today || userLoginBonus.CellItemId.Count == 0) continue;

            var stamp = stampTemplate.Spawn(cell.Node);
            // Past days start in the final state; today's waits to be played.
            stamp.Animator.Play(info.CellNo == today ? "wait" : "done");
            if (info.CellNo == today) currentStamp = stamp;
        }
    }

    public async Task PlayRewardAnimationAsync(CancellationToken token)
    {
        if (currentStamp is not { } stamp) return;

        // Taken out before the wait, so the stamp plays once for each Setup.
        currentStamp = null;
        await stamp.Animator.PlayAsync("appear", token);
        // Ends in the state that past days have from the start.
        stamp.Animator.Play("done");
    }

    /// <summary>The cell of several items at this point, if there is one.</summary>
    public LoginBonusLimitedRewardItem? GetDetailHitCell(Camera camera, Vector2 screenPoint) =>
        cells.Find(cell => cell.IsHitDetail(camera, screenPoint));

    public void ShowExtraCurtain(bool show)
    {
        // Ends a fade that is still running, so that two quick calls don't pull the alpha in
        // opposite directions.
        Tween.Kill(extraCurtain);
        extraCurtain.TweenAlpha(show ? 0.5f : 0, CurtainSeconds);
    }

    /// <summary>
    /// A type that is neither special nor rare, even an unknown one, gets the N box.
    /// </summary>
    Node BoxOf(string cellType) => cellType switch
    {
        LoginBonusDef.RewardTypeSpecial => boxTemplateS,
        LoginBonusDef.RewardTypeRare => boxTemplateR,
        _ => boxTemplateN,
    };
}
