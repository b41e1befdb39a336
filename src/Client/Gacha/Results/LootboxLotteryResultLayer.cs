/*
 * Lays the drawn items out as hidden cells, then pops them up one draw after another. Play builds
 * the whole grid first and hands the cells, still grouped by draw, to RevealAsync, which waits,
 * plays a sound and animates each cell. The wait before a draw depends on its rarest item. After
 * the last draw it rests for RestSeconds, invokes the callback and takes the tap blocker away.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Reveals the items of a multiple draw, draw by draw. Its owner closes it.</summary>
[Screen(SubLayerType.LootboxLotteryResult, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxLotteryResultLayer : AbstractSubLayer
{
    const double RestSeconds = 2;

    /// <summary>How many draws each row holds. Further draws aren't listed.</summary>
    static readonly int[] SingleRows = [2, 3, 2], BivarRows = [2, 2, 2, 1];

    [FromTemplate] LootboxLotteryResultItem itemTemplate = null!;
    [FromTemplate] LootboxLotteryResultItem bivarItemTemplate = null!;
    [FromTemplate] Row rowGridTemplate = null!;
    [FromTemplate] Q7Image superRareBg = null!;

    /// <summary>Keeps taps from what lies below until the reveal has ended.</summary>
    [FromTemplate] Q7Button skipButton = null!;

    /// <summary>Inside a row, and between the rows.</summary>
    [FromTemplate] Vector2 singleSpacing, bivarSpacing;
    [FromTemplate] Column contents = null!;

    protected override LayerTransitionType InTransitionType => LayerTransitionType.FADE_IN;

    /// <param name="items">For each draw its item, or its pair.</param>
    public void Play(IReadOnlyList<UserItemData[]> items, Action? onFinish) => RevealAsync(Build(items), onFinish).Forget(Gone);

    protected override void OnBack(BackReason reason) { }

    List<LootboxLotteryResultItem[]> Build(IReadOnlyList<UserItemData[]> draws)
    {
        // The first draw alone decides the layout: two items in it give the pair grid, while an
        // empty list counts as single.
        var isBivar = draws is [{ Length: 2 }, ..];
        var spacing = isBivar ? bivarSpacing : singleSpacing;
        var template = isBivar ? bivarItemTemplate : itemTemplate;
        contents.Spacing = spacing.Y;

        var cells = new List<LootboxLotteryResultItem[]>();
        foreach (var length in isBivar ? BivarRows : SingleRows)
        {
            // Stops before an empty row is spawned. Four single draws fill two rows of 2, and the
            // third row isn't made.
            if (cells.Count == draws.Count) break;

            var row = rowGridTemplate.Spawn(contents.Node);
            row.Spacing = spacing.X;
            // Skip takes the count before this row adds its cells, so it stays fixed while the
            // loop runs.
            foreach (var draw in draws.Skip(cells.Count).Take(length))
                cells.Add([.. draw.Take(isBivar ? 2 : 1).Select(item => AddCell(template, row.Node, item))]);
        }
        return cells;
    }

    static LootboxLotteryResultItem AddCell(LootboxLotteryResultItem template, Node row, UserItemData item)
    {
        var cell = template.Spawn(row);
        cell.Setup(item, hide: true);
        return cell;
    }

    async Task RevealAsync(List<LootboxLotteryResultItem[]> draws, Action? onFinish)
    {
        foreach (var cells in draws)
        {
            // A pair waits once, for its rarer item: Normal with SuperRare waits 0.5 seconds. Max
            // throws on a draw without cells.
            await Wait.Seconds(SuspenseBefore(cells.Max(cell => cell.Rarity)), Gone);
            foreach (var cell in cells)
            {
                cell.Play();
                PlaySe(SeType.LotteryResult.ToName());
                if (cell.Rarity == ItemRarity.SuperRare) ShowSuperRareBackground();
            }
        }
        await Wait.Seconds(RestSeconds, Gone);
        onFinish?.Invoke();
        skipButton.Node.Active = false;
    }

    static double SuspenseBefore(ItemRarity rarity) => rarity switch
    {
        ItemRarity.SuperRare => 0.5,
        ItemRarity.Rare => 0.3,
        _ => 0.2,
    };

    void ShowSuperRareBackground()
    {
        // A later super rare item would otherwise restart the fade from transparent.
        if (superRareBg.Node.Active) return;

        superRareBg.Node.Active = true;
        superRareBg.Color = superRareBg.Color with { A = 0 };
        _ = superRareBg.TweenAlpha(1, 0.3);
    }
}
