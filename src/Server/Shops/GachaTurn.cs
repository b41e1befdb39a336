/*
 * Carries one turn from its checks to its rewards. The constructor refuses themes that are over or
 * locked, and keeps the player's prices and counts of that moment in Detail. Charge, Draw, Book
 * and Presents then work from it in that order, writing to the GachaProgress of the theme's run.
 * Book and Presents reckon from the counts before the turn, so an object must not be used for a
 * second one.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.World;

/// <summary>One turn of a gacha that is on sale to the acting player: it is paid, drawn, and booked with its presents.</summary>
sealed class GachaTurn
{
    readonly Call call;
    readonly string progressKey;
    readonly bool isMemory;

    public GachaTurn(Call call, int themeId, int gachaId)
    {
        this.call = call;
        (Theme, var period) = GachaThemes.Find(call, themeId);

        // An open memory lets a theme be turned after its run; the draws are booked in that last
        // run's progress.
        isMemory = MemoryBook.Current(call)?.Reopens(themeId) == true;
        if (call.Now >= period.End && !isMemory) throw new Refusal("このガチャは終了しました。");

        Detail = GachaThemes.Detail(call, Theme, period);
        if (Detail.IsLocked) throw new Refusal("このガチャをまわすには招待状が必要です。");

        Gacha = Detail.DetailInfoList.FirstOrDefault(gacha => gacha.GachaId == gachaId) ?? throw new Refusal("ガチャが見つかりませんでした。");
        progressKey = GachaProgress.Key(themeId, period);
        Source = Source.Gacha with { Detail = Detail.Name };
    }

    public GachaTheme Theme { get; }
    public ThemeDetailReply Detail { get; }
    public DetailInfo Gacha { get; }
    public Source Source { get; }

    /// <summary>The price in the theme's own currency, which must be the given one. It uses up a first turn's discount.</summary>
    public int Charge(string currency, TurnType turnType)
    {
        if (Detail.CurrencyType != currency || !Gacha.TurnTypes.Contains(turnType) || GachaThemes.IsTutorial(Theme))
            throw new Refusal("この方法ではまわせません。");

        // Gacha was priced before this mark is set, so the present turn still gets its discount.
        // With a price of 300, 2100 for seven and a rate of 50, the first seven cost 2100 - 150 =
        // 1950, also after a single draw.
        var progress = call.Edit<GachaProgress>(call.Me, progressKey);
        var isMulti = turnType == TurnType.Multi;
        (isMulti ? progress.PaidSeven : progress.Paid).Add(Gacha.GachaId);
        return isMulti ? Gacha.PriceMulti : Gacha.Price;
    }

    /// <summary>Draws without booking anything.</summary>
    public List<GachaReward> Draw(TurnType turnType, ItemRarity least = ItemRarity.Normal) =>
        new OddsTable(call, Theme, Gacha).Draw(call.Random, turnType, least);

    public List<GachaReward> Book(List<GachaReward> sets)
    {
        call.Give(call.Me, sets.SelectMany(set => set.ItemList), Source);
        // The count from before the turn plus the new draws is written, so a second Book would
        // overwrite the first, not add to it.
        call.Edit<GachaProgress>(call.Me, progressKey).Turns[Gacha.GachaId] = Gacha.TurnCount + sets.Count;
        call.Count(QuestTask.Gacha, sets.Count, details: [$"{Theme.Id}"]);
        if (isMemory) call.Count(QuestTask.SpReproductGachaPlayAny, sets.Count, details: [$"{Theme.Id}"]);
        return sets;
    }

    /// <summary>Books the presents that so many more draws have earned.</summary>
    public List<Reward> Presents(int draws)
    {
        // Presents end no later than the run, so a past theme reopened by a memory earns none.
        var running = Detail.PresentInfoList.Where(present => call.Now < present.EndAt).ToList();
        if (running.Count == 0) return [];

        // PresentCount is what was earned before this turn. With a present for every 10 draws,
        // going from 8 to 15 gives 1 - 0 = 1; a present not reached is passed on with a quantity
        // of 0.
        var turns = call.Edit<GachaProgress>(call.Me, progressKey).PresentTurns += draws;
        var earned = running.Select(present => new Reward
        {
            ItemId = present.ItemId,
            Qty = (GachaThemes.PresentsEarned(present, turns) - present.PresentCount) * present.Amount,
        });
        return call.Give(call.Me, earned, Source);
    }
}
