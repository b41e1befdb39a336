namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.World;

/// <summary>Seven free draws a week, whose result can be bought. Until it is bought or given up, the room leads back to it.</summary>
public sealed class Trials : IReplyFiller<MyHomeInfoReply>, IWareSource
{
    public static bool IsOffered(Call call) =>
        call.Rules.Of<GachaRules>() is var rules
        && call.Get<HeldDraws>(call.Me) is { Trial: null } held
        && call.EndOf(Time.StartOf(held.TrialEndedOn), rules.TrialDays * Time.Day) <= call.Now
        && call.Get<Growth>(call.Me).Level >= rules.TrialLevel
        && Themes(call).Any();

    public static IEnumerable<(GachaTheme Entry, Period Period)> Themes(Call call) =>
        call.Calendar.Running<GachaTheme>().Where(run => run.Entry.Trial);

    /// <summary>Asked again, as after a lost reply, it answers the result that waits.</summary>
    public static TurnTrial7GachaReply Draw(Call call, int themeId, int gachaId)
    {
        if (call.Get<HeldDraws>(call.Me).Trial is { } waiting) return Describe(call, waiting);

        var turn = new GachaTurn(call, themeId, gachaId);
        if (!IsOffered(call) || !turn.Theme.Trial || turn.Gacha.Type == GachaType.FashionPair)
            throw new Refusal("おためしガチャは、いまはまわせません。");
        return Describe(call, call.Edit<HeldDraws>(call.Me).Trial = HeldDraw.Of(turn, TurnType.Multi));
    }

    public IEnumerable<Ware> Wares(Call call) =>
        call.Content.All<GachaTheme>().Where(theme => theme.Trial).Select(theme => WareOf(call, theme.Id));

    public static void End(Call call)
    {
        var held = call.Edit<HeldDraws>(call.Me);
        held.Trial = null;
        held.TrialEndedOn = call.Today;
    }

    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        if (call.Get<HeldDraws>(player).Trial is { } waiting) reply.Trial7Gacha = Describe(call, waiting);
    }

    static TurnTrial7GachaReply Describe(Call call, HeldDraw result) => new()
    {
        ThemeId = result.ThemeId,
        GachaId = result.GachaId,
        ItemList = { result.Rewards() },
        ProductInfo = WareOf(call, result.ThemeId).Direct,
    };

    /// <summary>The result goes with the charge number, so a payment that is put off frees the player from choosing.</summary>
    static Ware WareOf(Call call, int themeId)
    {
        var result = call.Get<HeldDraws>(call.Me).Trial is { } held && held.ThemeId == themeId ? held : null;
        List<Reward> goods = [.. result?.Rewards().SelectMany(set => set.ItemList) ?? []];
        return new Ware($"trial_{themeId}", "おためし7連ガチャ", call.Rules.Of<GachaRules>().TrialPrice)
        {
            Goods = goods,
            Source = Source.Gacha with { Detail = "おためしガチャ" },
            Obstacle = result is null ? "おためしガチャの結果が見つかりませんでした。" : null,
            OnHold = result is null ? null : () => End(call),
            // A payment that comes late leaves the next result alone.
            OnSold = charge =>
            {
                call.Count(QuestTask.Gacha, charge.Goods.Count, details: [$"{themeId}"]);
                if (charge.Goods.SequenceEqual(goods)) End(call);
            },
        };
    }
}
