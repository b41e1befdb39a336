/*
 * Talks to the server about the trial and keeps what its screens need: the themes, the price and
 * the product that buys the result. Failed calls come back as null and turn into a null list, a
 * price of 0 or a null result. A draw's reply goes through GachaResultToLotteryItems, which stores
 * its product and price before it builds the items to show.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Shop;
using DirectProductInfo = Varnel.Ostrel.Proto.Billing.DirectProductInfo;
using GachaClient = Varnel.Ostrel.Proto.Gacha.Gacha.GachaClient;

/// <summary>The trial: seven free draws whose result the player may then buy. It never changes what the player owns.</summary>
public sealed class TrialShopModel(IAppHandlers handlers, Action<GrpcClientException> checkMaintenance) : AbstractHandler(handlers)
{
    long lastUpdateGachaThemeMinute;

    /// <summary>Null until loaded, and after a failure.</summary>
    public IReadOnlyList<ThemeItem>? ThemeItems { get; private set; }

    /// <summary>In yen.</summary>
    public int Trial7GachaPrice { get; private set; }

    /// <summary>Buys the result of the last trial.</summary>
    public DirectProductInfo? GachaProductInfo { get; private set; }

    public async Task LoadThemeAsync()
    {
        // Themes are loaded at most once a minute, but a missing or empty list is asked for again
        // within it.
        if (ThemeItems is { Count: > 0 } && ShopCalls.ThisMinute == lastUpdateGachaThemeMinute) return;

        lastUpdateGachaThemeMinute = ShopCalls.ThisMinute;
        var reply = await Network.ShopCallAsync(to => new GachaClient(to).Trial7GachaThemeListAsync(new Empty()), checkMaintenance);
        // A failure discards the former list, which makes the next call load again.
        ThemeItems = reply?.ThemeInfoList.Select(WithoutPairs).ToList();
    }

    public async Task LoadPriceAsync()
    {
        var reply = await Network.ShopCallAsync(to => new GachaClient(to).Trial7GachaPopupAsync(new Empty()), checkMaintenance);
        Trial7GachaPrice = reply?.Price ?? 0;
    }

    /// <summary>
    /// Null without info or after a failed call; the product and price then stay those of the
    /// former draw.
    /// </summary>
    public async Task<LotteryResult?> LotteryAsync(DetailInfo? info, int themeId)
    {
        if (info == null) return null;

        var request = new TurnTrial7GachaRequest { ThemeId = themeId, GachaId = info.GachaId };
        // Not repeatable, as a second request could count as another draw.
        var reply = await Network.ShopCallAsync(
            to => new GachaClient(to).TurnTrial7GachaAsync(request), checkMaintenance, repeatable: false);
        return reply == null ? null : GachaResultToLotteryItems(reply);
    }

    /// <summary>Tells the server where the player has given up.</summary>
    public Task EndAsync(Trial7GachaStep step) =>
        Network.TryCallAsync(to => new GachaClient(to).Trial7GachaEndAsync(new Trial7GachaEndRequest { EndStep = step }));

    /// <summary>An item is new only in its first draw.</summary>
    public LotteryResult GachaResultToLotteryItems(TurnTrial7GachaReply result)
    {
        // Each result brings its own product, so the former one no longer applies.
        GachaProductInfo = result.ProductInfo;
        Trial7GachaPrice = result.ProductInfo?.Price ?? 0;
        var draws = GachaModel.Preview(result.ItemList, Master.Item, UserModel.OwnItem);
        var earlier = new HashSet<string>();
        foreach (var draw in draws)
        {
            // Can only clear the mark: an item that Preview calls owned stays so. If A is new in
            // draws 1 and 3, only draw 1 keeps it.
            foreach (var item in draw) item.IsNew &= !earlier.Contains(item.Master!.Id);
            // Added after the whole draw has been checked, so two equal items within one draw
            // don't affect each other.
            earlier.UnionWith(draw.Select(item => item.Master!.Id));
        }
        return new(new LotteryItems { MainItems = draws });
    }

    static ThemeItem WithoutPairs(ThemeInfo info)
    {
        // Removes the pair gachas from the reply itself. ToList copies the matches first, since
        // removing from a list while enumerating it would throw.
        foreach (var pair in info.TypeInfo.Where(type => type.Type == GachaType.FashionPair).ToList()) info.TypeInfo.Remove(pair);
        return new(info);
    }
}
