/*
 * Answers the odds screens for gachas and lucky bags, and finds the theme in which a rate-up item
 * works. Gacha odds come from an OddsTable built for the acting player, the class that also makes
 * the draws, so both rest on the same prizes and weights. Bag odds are the percentages stored with
 * the prizes. Both kinds pass through AddRows, which groups the rows by rarity.
 */
namespace Varnel.Ostrel.Server.Shops;

using System.Globalization;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Ratio;
using Varnel.Ostrel.Server.World;

/// <summary>Publishes the odds.</summary>
public sealed class RatioService(World world) : Ratio.RatioBase
{
    public override Task<RatioListReply> GachaRatioList(GachaId request, ServerCallContext context) => world.Run(context, call =>
    {
        var (theme, period) = GachaThemes.Find(call, request.ThemeId);
        var detail = GachaThemes.Detail(call, theme, period);
        return new RatioListReply
        {
            ThemeName = detail.Name,
            IsRatioChange = detail.IsRatioChange,
            CoordeInfo = detail.CoordeInfo,
            PresentInfoList = { detail.PresentInfoList },
            RatioMapList = { detail.DetailInfoList.Select(gacha => Describe(gacha, new OddsTable(call, theme, gacha))) },
        };
    });

    /// <summary>The bags of a choice shop differ, so the whole shop has a lineup without odds. Those of other shops share theirs.</summary>
    public override Task<RatioListReply> LuckeyBagRatioList(LuckeyShopId request, ServerCallContext context) => world.Run(context, call =>
    {
        var run = BagShopRun.Find(call, request.ShopId);
        // A request that names no bag covers the whole shop.
        var bags = request.BagId == "" ? [.. run.Shop.Bags] : new[] { run.BagOf(request.BagId) };
        // Odds are left blank in just one case, a choice shop asked about without a bag. Naming a
        // bag there, or asking for the whole of another kind of shop, gives percentages.
        var hasOdds = request.BagId != "" || run.Shop.Detail.StoreType != StoreType.LuckyBagChoice;
        var table = new RatioMapInfo { Name = request.BagId == "" ? "ラインナップ" : bags[0].Product.LuckyBagName };
        // A reward found in several bags is listed once, with the percentage of the first bag that
        // has it.
        AddRows(table, bags.SelectMany(bag => bag.Prizes).DistinctBy(prize => prize.Reward), prize => new()
        {
            Reward = new() { ItemList = { prize.Reward.ItemList } },
            Ratio = hasOdds ? Text(prize.Percent) : "",
        });
        return new RatioListReply { ThemeName = run.Shop.Detail.ShopName, SubThemeName = table.Name, RatioMapList = { table } };
    });

    /// <summary>Without a theme when none that the item works in is on sale.</summary>
    public override Task<RatioChangeItemPopupReply> RatioChangeItemPopup(RatioChangeItemId request, ServerCallContext context) =>
        world.Run(context, call => new RatioChangeItemPopupReply
        {
            ThemeInfo = call.Calendar.Running<GachaTheme>().Where(run => request.ItemId != "" && run.Entry.RateUpItemId == request.ItemId)
                .Select(run => ThemeLists.Info(call, run.Entry, run.Period)).FirstOrDefault(),
        });

    static RatioMapInfo Describe(DetailInfo gacha, OddsTable table)
    {
        var info = new RatioMapInfo
        {
            Name = gacha.ButtonLabel,
            GachaType = gacha.Type,
            AllRatioChangeTerm = gacha.AllRatioChangeTerm,
            IndividualRatioChangeTerm = gacha.IndividualRatioChangeTerm,
        };
        AddRows(info, table.Prizes, Row);
        return info;

        RatioInfo Row(Prize prize)
        {
            // PercentOf divides by the weights of the prizes left for this player, so the shares
            // add up to 100 before rounding. Two prizes weighing 1 and 3 give 25.000 and 75.000.
            var usual = Text(table.PercentOf(prize, raised: false));
            // The texts are compared after rounding to three decimals. Without a running rate-up
            // both are computed alike, so ChangedRatio stays blank.
            var raised = Text(table.PercentOf(prize, raised: gacha.IsRatioChange));
            return new()
            {
                Reward = new() { ItemList = { prize.Reward.ItemList } },
                Ratio = usual,
                ChangedRatio = raised == usual ? "" : raised,
            };
        }
    }

    static void AddRows(RatioMapInfo table, IEnumerable<Prize> prizes, Func<Prize, RatioInfo> row)
    {
        // A rarity without prizes gets no entry in the map. Within a rarity the prizes keep their
        // given order.
        foreach (var alike in prizes.GroupBy(prize => prize.Rarity))
            table.RatioMap[alike.Key.WireName()] = new RatioInfoList { RatioList = { alike.Select(row) } };
    }

    /// <summary>
    /// The invariant culture keeps the decimal point whatever the server's locale, so 12.5 becomes
    /// "12.500".
    /// </summary>
    static string Text(double percent) => percent.ToString("0.000", CultureInfo.InvariantCulture);
}
