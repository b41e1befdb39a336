/*
 * Lets a new player draw from the tutorial gachas as often as they like and keep one result.
 * TurnVozi stores each draw in HeldDraws without giving anything, and Confirm gives the stored
 * one. Confirm also sets the FirstTutorialGachaV2 flag, after which IsOver stops further draws and
 * gifts.
 */
namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.TutorialGacha;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>A new player's seven free draws, repeated at will and given once.</summary>
public sealed class TutorialGachaService(World world) : TutorialGacha.TutorialGachaBase
{
    public override Task<ThemeListReply> ThemeList(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // Tutorial themes come from the content and not from the calendar, so they have no run of
        // their own and are listed with Period.Always.
        var themes = call.Content.All<GachaTheme>().Where(GachaThemes.IsTutorial);
        return new ThemeListReply { ThemeInfoList = { themes.Select(theme => ThemeLists.Info(call, theme, Period.Always)) } };
    });

    public override Task<ThemeDetailReply> ThemeDetail(ThemeIdRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var (theme, period) = GachaThemes.Find(call, request.ThemeId);
        return GachaThemes.Detail(call, theme, period);
    });

    public override Task<TurnVoziReply> TurnVozi(TurnVoziRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var turn = new GachaTurn(call, request.ThemeId, request.GachaId);
        if (IsOver(call) || !GachaThemes.IsTutorial(turn.Theme)) throw new Refusal("このガチャはまわせません。");

        // A new draw replaces the one held before, so the last result shown is the one that
        // Confirm gives.
        var result = call.Edit<HeldDraws>(call.Me).Tutorial = HeldDraw.Of(turn, request.TurnType);
        return new TurnVoziReply { ItemList = { result.Rewards() } };
    });

    /// <summary>Asked again, as after a lost reply, it succeeds and gives nothing.</summary>
    public override Task<Empty> Confirm(Empty request, ServerCallContext context) => world.Do(context, call =>
    {
        // This check must precede the one for a held result: the first confirmation clears that
        // result, so a repeated call would otherwise be refused.
        if (IsOver(call)) return;

        var held = call.Edit<HeldDraws>(call.Me);
        var result = held.Tutorial ?? throw new Refusal("先にガチャをまわしてください。");
        call.Give(call.Me, result.Rewards().SelectMany(set => set.ItemList), Source.Gacha);
        // The flag belongs with the gift: without it, the player could draw and confirm again.
        call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.FirstTutorialGachaV2);
        held.Tutorial = null;
    });

    static bool IsOver(Call call) => call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.FirstTutorialGachaV2);
}
