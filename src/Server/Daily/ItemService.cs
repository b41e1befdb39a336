/*
 * Answers two questions: what to tell about a single item, and which items to show on the
 * catalog's front page. For an item, Describe counts wishes, has the reply gathered, and falls
 * back to a text on how to obtain it when no shop was found. For the front page, goods on sale are
 * shuffled by the day and sorted by rarity, then cut into picks.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Events;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Server.World;

/// <summary>What players learn of an item beyond its master record, and the catalog's front page.</summary>
public sealed class ItemService(World world) : Item.ItemBase
{
    /// <summary>
    /// The top picks are taken from the goods of all categories, the others from what is left in
    /// each category.
    /// </summary>
    const int TopPicks = 3, CategoryPicks = 4;

    /// <summary>How to come by what no shop sells, or what it is good for. Clients show such a text in place of the shops.</summary>
    static readonly Dictionary<ItemType, string> notes = new()
    {
        [ItemType.Fruit] = "ペローラツリーの収穫で手に入ります",
        [ItemType.FruitBadge] = "同じ木の実を集めると作れます",
        [ItemType.CurrencyZorido] = "お世話やリサイクルで手に入ります",
        [ItemType.CurrencyVozi] = "クエストやzuショップで手に入ります",
        [ItemType.GachaTicket7Day] = "「ガチャ券」でまわせるガチャで使えます\n受け取ってから7日間有効です",
        [ItemType.PeloraTreeTicket] = "好きな木を1本選んで、もらえます\n受け取ってから30日間有効です",
        [ItemType.FunctionShopInvitation] = "招待状が必要なお店に入れます\nzuショップの「今月のボーナス」で届きます",
        [ItemType.BreachTicket] = "売り切れた福袋やショップの商品を\n買うときに、1枚使います",
        [ItemType.ExclusiveTicket] = "「専用チケットガチャ」をまわすのに使います\nzuショップで手に入ります",
        [ItemType.ReproductGachaEvent] = "「ビヴァルズメモリー」を開くのに使います\n木の水やりで手に入ります",
        [ItemType.EventBivarsTourPoint] = "ためると「ビヴァルズツアー」の\nレベルが上がります",
        [ItemType.EventBivarsTourExpUp] = "ツアーの月が終わるまで、もらえる\nペローラレベルの経験値がふえます",
    };

    /// <summary>The ways to items that offer others each month or at each run, and whether an item is among those of a given day.</summary>
    static readonly Dictionary<string, (bool IsMonthly, Func<Call, DateOnly, string, bool> Brings)> changing = new()
    {
        ["tour"] = (true, Tour.Brings),
        ["login_bonus"] = (true, LoginbonusService.Brings),
        ["vip"] = (true, Vips.Brings),
        ["lottery"] = (false, TicketEvent.Brings),
        ["camp"] = (false, TicketEvent.Brings),
        ["quest"] = (false, QuestBoard.Brings),
    };

    public override Task<ItemDetail> GetDetailInfo(ItemId request, ServerCallContext context) =>
        world.Run(context, call => Describe(call, call.Item(request.Id)));

    /// <summary>
    /// Wishes and routes are looked up by the id of the item's set, while the reply keeps the id
    /// that was asked for. Counting wishes goes through the marks of all players.
    /// </summary>
    public static ItemDetail Describe(Call call, ClientItemMst item)
    {
        var wishId = call.Content.SetOf(item).Id;
        var detail = call.Gather(call.Me, new ItemDetail
        {
            Id = item.Id,
            WishCount = call.All<ItemMarks>().Count(marks => marks.Wishes.Exists(wish => wish.ItemId == wishId)),
            ItemReleaseDate = item.StartAt,
            GetFlowMessage = notes.GetValueOrDefault(item.Type, ""),
        });
        // Has to come after Gather, since ItemSellers fills the shop list. A fixed note for the
        // item's type also goes before a route.
        if (detail.ShopList.Count == 0 && detail.GetFlowMessage == "" && RouteOf(call, wishId) is { } route)
            detail.GetFlowMessage = $"{NextRunOf(call, route.Route, wishId)}{route.Name}で手に入ります";
        return detail;
    }

    /// <summary>The rarest of what gachas and brand stores sell now, others every day. None is picked twice.</summary>
    public override Task<PickupItemReply> GetPickupItem(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // Sorting by id gives the shuffle the same input however the sources list their goods.
        // With the day's number as seed, the picks then stay the same all day as long as the same
        // goods are on sale.
        var goods = OnSale(call).Distinct().Order(StringComparer.Ordinal).Select(call.Item).ToArray();
        new Random(Time.DayOf(call.Now).DayNumber).Shuffle(goods);
        // This sort is stable, so items of equal rarity keep their shuffled order and change
        // places from day to day.
        goods = [.. goods.OrderByDescending(item => item.Rarity)];
        return new PickupItemReply
        {
            TopIdList = { goods.Take(TopPicks).Select(item => item.Id) },
            FashionIdList = { Pick(ItemCategory.Fashion) },
            PotIdList = { Pick(ItemCategory.Pot) },
        };

        // Skipping the top picks is what keeps an item from showing twice. A category with too few
        // goods left gives a shorter list.
        IEnumerable<string> Pick(ItemCategory category) =>
            goods.Skip(TopPicks).Where(item => item.Category == category).Take(CategoryPicks).Select(item => item.Id);
    });

    /// <summary>
    /// If several routes hold the item, the first in the table counts.
    /// </summary>
    static ObtainRoute? RouteOf(Call call, string itemId) =>
        call.Content.Table<ItemObtainRouteDataReply>().List.FirstOrDefault(route => route.ItemIdList.Contains(itemId));

    /// <summary>Names the next run that has the item, unless it runs now.</summary>
    static string NextRunOf(Call call, string route, string itemId)
    {
        // Only the ways in the table above depend on the date; others get no prefix.
        if (!changing.TryGetValue(route, out var way)) return "";

        // Each step counts from today, so no shortened month carries over: from 31 January come 28
        // or 29 February, then 31 March. The search covers today and the following 11 months or
        // 365 days.
        var days = way.IsMonthly
            ? Enumerable.Range(0, 12).Select(call.Today.AddMonths)
            : Enumerable.Range(0, 366).Select(call.Today.AddDays);
        // Today stands both for a run that has the item now and for none found, and either gives
        // no prefix. A monthly way found in May gives "5月の", a daily one found on 14 May
        // "5月14日からの".
        var next = days.FirstOrDefault(day => way.Brings(call, day, itemId), call.Today);
        return next == call.Today ? "" : way.IsMonthly ? $"{next.Month}月の" : $"{next.Month}月{next.Day}日からの";
    }

    /// <summary>
    /// May name an item several times, as a prize and as an offer; the caller removes the repeats.
    /// </summary>
    static IEnumerable<string> OnSale(Call call) =>
    [
        .. from run in call.Calendar.Running<GachaTheme>()
           where !GachaThemes.IsTutorial(run.Entry)
           from prize in run.Entry.Prizes
           from reward in prize.Reward.ItemList
           select reward.ItemId,
        .. from run in StoreRun.Latest(call)
           where run is { IsOpen: true, IsZorido: false }
           from offer in run.Offers
           select offer.ItemId,
    ];
}
