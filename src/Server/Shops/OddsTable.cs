namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.World;

/// <summary>What a gacha can give to one player now. The odds screen shows this table, and the draws use it.</summary>
public sealed class OddsTable
{
    public const int MultiDraws = 7;

    readonly DetailInfo gacha;
    readonly List<Prize> all;
    readonly bool isPresent;

    /// <param name="gacha">As <see cref="GachaThemes.Detail"/> has it for the player.</param>
    public OddsTable(Call call, GachaTheme theme, DetailInfo gacha)
    {
        this.gacha = gacha;
        isPresent = GachaThemes.IsTutorial(theme);
        all = [.. theme.Prizes.Where(prize => prize.GachaId == gacha.GachaId)];
        Prizes = IsWithoutDuplicates ? all.FindAll(prize => !GachaThemes.Owns(call, prize.Reward)) : all;
    }

    public IReadOnlyList<Prize> Prizes { get; }

    bool IsWithoutDuplicates => gacha.KaburinashiStatus == KaburinashiStatus.Available;

    public double PercentOf(Prize prize, bool raised) => 100 * Weight(prize, raised) / Prizes.Sum(other => Weight(other, raised));

    /// <summary>
    /// One set, or seven of which the last is at least rare, unless the gacha says otherwise. A newcomer is given seven different ones.
    /// </summary>
    /// <param name="least">What a ticket promises.</param>
    public List<GachaReward> Draw(Random random, TurnType turnType, ItemRarity least = ItemRarity.Normal)
    {
        var count = turnType switch
        {
            TurnType.Single => 1,
            TurnType.Multi => MultiDraws,
            _ => throw new Refusal("この回数ではまわせません。"),
        };
        var left = Prizes.ToList();
        var sets = new List<GachaReward>();
        // The last comes first, or the others might leave nothing new that is as rare as promised.
        for (var turn = count; turn > 0; turn--)
        {
            var floor = turn == MultiDraws && !gacha.IsNotRareFixed ? ItemRarity.Rare : least;

            // A promised rarity counts for more than the promise of something new.
            var choices = left.FindAll(prize => prize.Rarity >= floor);
            if (choices.Count == 0) choices = all.FindAll(prize => prize.Rarity >= floor);
            if (choices.Count == 0) throw new Refusal("このガチャには、\n対象のレアリティのアイテムがありません。");

            var won = random.Pick(choices, prize => Weight(prize, gacha.IsRatioChange));
            if (IsWithoutDuplicates || isPresent) left.Remove(won);
            sets.Insert(0, won.Reward);
        }
        return sets;
    }

    static double Weight(Prize prize, bool raised) => raised ? prize.RaisedPercent : prize.Percent;
}
