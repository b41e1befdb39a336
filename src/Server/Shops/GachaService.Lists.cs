/*
 * Answers the lists of running and past gacha themes, and the check for a theme's movie. Both
 * lists leave out tutorial themes and build their entries with ThemeLists.Info from a theme and
 * its run. The past one goes through ThemeLists.Search first, which also yields the offset of the
 * next page.
 */
namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.World;

partial class GachaService
{
    /// <summary>The newest first. Themes with tickets of their own stand in the Vozi list.</summary>
    public override Task<ThemeListReply> ThemeList(ClientVersion request, ServerCallContext context) => world.Run(context, call =>
    {
        // A lookup gives an empty sequence for a missing key, so either list may be empty without
        // a check.
        var themes = call.Calendar.Running<GachaTheme>()
            .Where(run => !GachaThemes.IsTutorial(run.Entry))
            .OrderByDescending(run => run.Period.Start)
            .Select(run => ThemeLists.Info(call, run.Entry, run.Period))
            .ToLookup(theme => theme.CurrencyType == "zorido");
        return new ThemeListReply
        {
            ThemeInfoList = { themes[false] },
            ZoridoThemeList = { themes[true] },
            GtFlg = true,
            ShopIsOpen = StoreService.IsOpen(call),
            IsTrial7Gacha = Trials.IsOffered(call),
        };
    });

    public override Task<HistoricalThemeListReply> HistoricalGachaThemeList(StoreQueryRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var ended = call.Calendar.Ended<GachaTheme>().Where(run => !GachaThemes.IsTutorial(run.Entry));
            var (runs, next) = ThemeLists.Search(call, request, ended, run => (run.Entry.Detail.Name, run.Period.Start));
            return new HistoricalThemeListReply
            {
                ThemeInfoList = { runs.Select(run => ThemeLists.Info(call, run.Entry, run.Period)) },
                NextOffset = next,
            };
        });

    public override Task<Empty> PvPlay(ThemeIdRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        // Nothing is recorded here; the request just fails if there is no movie. Find also accepts
        // a theme whose run has ended.
        if (GachaThemes.Find(call, request.ThemeId).Theme.Detail.PvUrl == "") throw new Refusal("ムービーが見つかりませんでした。");
    });
}
