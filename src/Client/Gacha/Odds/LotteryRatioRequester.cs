/*
 * Turns the server's odds reply into the records that the odds screen shows. Both load methods
 * make their call through the network handler and pass a reply on to ToRatio, which builds
 * outfits, room items, odds lists and presents. Ids become master records through Known, or
 * through the set lookup for hair, and both drop what isn't found. Held counts are read during the
 * conversion, so a loaded Ratio doesn't follow later changes.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Ratio;
using RatioClient = Varnel.Ostrel.Proto.Ratio.Ratio.RatioClient;

/// <summary>Loads the odds of a gacha theme or a lucky bag. Items that the master doesn't know are left out.</summary>
public sealed class LotteryRatioRequester(INetworkHandler network, IItemMasterHolder itemMaster, Func<string, int> getHaveCount)
{
    /// <summary>Null after a failure, which the player has been told.</summary>
    public async Task<Ratio?> LoadGachaRatioAsync(int themeId, bool isPresentView) =>
        await network.TryCallAsync(to => new RatioClient(to).GachaRatioListAsync(new GachaId { ThemeId = themeId })) is { } reply
            ? ToRatio(reply, isPresentView)
            : null;

    /// <inheritdoc cref="LoadGachaRatioAsync"/>
    public async Task<Ratio?> LoadLuckyBagRatioAsync(string shopId, string bagId)
    {
        var request = new LuckeyShopId { ShopId = shopId, BagId = bagId };
        var reply = await network.TryCallAsync(to => new RatioClient(to).LuckeyBagRatioListAsync(request));
        return reply == null ? null : ToRatio(reply, isPresentView: false);
    }

    /// <summary>
    /// A reply without stage information gives empty outfits and room items. Presents are left
    /// empty unless they are asked for.
    /// </summary>
    public Ratio ToRatio(RatioListReply reply, bool isPresentView) => new(
        reply.ThemeName,
        reply.SubThemeName,
        [.. reply.CoordeInfo?.CoordinateList.Select(GetFashionItems) ?? []],
        GetPotItems(reply.CoordeInfo),
        [.. reply.RatioMapList.Select(ToList)],
        isPresentView ? GetPresents(reply) : []);

    static string Describe(PresentInfo present, string themeName)
    {
        // Checked once, at conversion: the wording doesn't change if the term begins or ends while
        // the text is on show.
        var isRunning = TimeExtention.IsBetween(TimeUtility.GetCurrentUnixTimestampMillis(), present.StartAt, present.EndAt);
        return $"期間：{Day(present.StartAt)}〜{Day(present.EndAt)}\n「{themeName}」を\n{present.NeedTurnCount}回まわす毎に"
            + (isRunning ? "入手可能" : $"{present.Amount}個プレゼントされます");

        static string Day(long time) => TimeExtention.Local(time).FormatTimeYYYYMD();
    }

    RatioList ToList(RatioMapInfo info)
    {
        Term?[] terms = [info.AllRatioChangeTerm, info.IndividualRatioChangeTerm];
        // The map's keys are ignored, as rows are grouped anew by their first known item's rarity.
        // A row without known items is dropped, while a pair with one known item stays as a
        // single. The sort is stable, so rows of equal rarity keep their order.
        var rows =
            from row in info.RatioMap.Values.SelectMany(list => list.RatioList)
            let masters = Known(row.Reward?.ItemList.Select(item => item.ItemId) ?? []).ToArray()
            where masters.Length > 0
            orderby masters[0].Rarity descending
            select new RatioParam(masters, [.. masters.Select(master => getHaveCount(master.Id))], row.Ratio, row.ChangedRatio, terms);
        // A lookup keeps its keys in the order they are first met, so the sort above also orders
        // the groups.
        return new(info.Name, info.GachaType, rows.ToLookup(row => row.Master[0].Rarity), terms);
    }

    /// <summary>
    /// Known gives one master or none here, so an unknown present vanishes along with its
    /// description.
    /// </summary>
    PresentParam[] GetPresents(RatioListReply reply) =>
    [
        .. from present in reply.PresentInfoList
           from master in Known([present.ItemId])
           select new PresentParam(master, getHaveCount(master.Id), Describe(present, reply.ThemeName)),
    ];

    ClientItemMst[] GetFashionItems(Coordinate outfit)
    {
        var wearing = outfit.Wearing ?? new();
        // Hair is shown as sets: if front and back belong to the same set, DistinctBy leaves one
        // entry instead of two.
        var hair = new[] { wearing.FrontHair, wearing.BackHair }
            .Select(part => itemMaster.SetItemGetOrDefault(part?.Id ?? "")).OfType<ClientItemMst>().DistinctBy(set => set.Id);
        // The clothes are taken without hair, which would otherwise be listed again beside its
        // set.
        return [.. Known([outfit.PerfumeId, .. wearing.ToFaceItemIds()]), .. hair, .. Known(wearing.ToFashionItemIdsWithoutHair())];
    }

    /// <summary>
    /// Ids that begin with 0000 are dropped before the lookup; the rest are sorted by type. No
    /// stage gives an empty array.
    /// </summary>
    ClientItemMst[] GetPotItems(ShopCoordeInfo? stage) =>
    [
        .. Known(stage?.PotItems.Select(item => item.ItemId).Where(id => !id.StartsWith("0000", StringComparison.Ordinal)) ?? [])
            .OrderBy(master => master.Type),
    ];

    /// <summary>
    /// Keeps the order and any duplicates of the ids. It is lazy, so the lookups run when the
    /// caller enumerates it.
    /// </summary>
    IEnumerable<ClientItemMst> Known(IEnumerable<string> ids) => ids.Select(itemMaster.GetOrDefault).OfType<ClientItemMst>();
}
