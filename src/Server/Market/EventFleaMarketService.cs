/*
 * Serves the market's terms and everything a keeper does with the own stall. GetEventInfo and
 * GetOnSaleInfo answer even while the market is closed; the item lists and all changes first pass
 * Stalls.NeedTrader. Most changes go through Keep, which hands the stall open for editing to a
 * small action and answers with the stall as it is afterwards. The rules of listing, repricing,
 * withdrawing and claiming are in Selling.
 */
namespace Varnel.Ostrel.Server.Market;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The players' stalls: here the market's terms and the own stall.</summary>
public sealed partial class EventFleaMarketService(World world) : EventFleaMarket.EventFleaMarketBase
{
    /// <summary>A closed market answers too, with dates in the past.</summary>
    public override Task<FleaMarketEventInfo> GetEventInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // Cloned because the player's own data is filled in below, and the terms are shared
        // content.
        var info = Stalls.Terms(call).Clone();
        info.StartDate = Period.Always.Start;
        // A closed market gets the same moment as start and end.
        info.EndDate = Stalls.MarketRuns(call) ? Period.Always.End : Period.Always.Start;
        info.MyStoreInfo = Stalls.Describe(call, call.Me);
        info.HasRevenue = info.MyStoreInfo.HasRevenue;
        info.RemainingOnlyOneItemCount = Selling.LastCopiesLeft(call);
        info.Uninitialized = !call.Get<Stall>(call.Me).IsSetUp;
        // Closure is tested first, so a player below the level sees a closed market as closed.
        info.Status = !Stalls.MarketRuns(call) ? FleaMarketEventStatus.FleaMarketEventClose
            : Stalls.HasLevel(call) ? FleaMarketEventStatus.FleaMarketEventOpen : FleaMarketEventStatus.FleaMarketEventInsufficientLevel;
        return info;
    });

    /// <summary>The note board asks whenever items are attached, so this is never refused.</summary>
    public override Task<FleaMarketOnSaleInfoReply> GetOnSaleInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // A closed market counts as nothing on sale. Several listings of one item give its id
        // once.
        var unsold = Stalls.MarketRuns(call) ? call.Get<Stall>(call.Me).Unsold() : [];
        return new FleaMarketOnSaleInfoReply { ItemIdList = { unsold.Select(listing => listing.ItemId).Distinct() } };
    });

    /// <summary>Only the own stall's screen asks. A keeper who stays with the first interior sends nothing else.</summary>
    public override Task<UserItemListReply> UserItemList(UserItemListRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            Stalls.NeedTrader(call);
            // A query that also writes: from here on GetEventInfo no longer reports the stall as
            // uninitialized.
            call.Edit<Stall>(call.Me).IsSetUp = true;
            // Leaves the items that can be sold and of which a copy is free. A category stays in
            // the list even if none of its items do.
            var lists = Items.List(call, call.Me, request.SearchList).List.Select(list => new UserItemList
            {
                Category = list.Category,
                ItemList = { list.ItemList.Where(item => Selling.IsSaleable(call.Item(item.Id)) && Selling.HasFreeCopy(call, item.Id)) },
            });
            return new UserItemListReply { List = { lists } };
        });

    public override Task<FleaMarketItemConditionInfo> GetItemConditionInfo(ItemId request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            Stalls.NeedTrader(call);
            var item = call.Item(request.Id);
            var (least, _, most) = call.Rules.Of<MarketRules>().PriceOf(item);
            // Gathers prices paid for the item at all stalls, the neighbours' included.
            // DefaultIfEmpty adds a single 0 if there are none, so Min and Max give 0 instead of
            // throwing. The list is made once because both go through it.
            var paid = call.All<StallSale>().Where(sale => sale.ItemId == item.Id).Select(sale => sale.Price)
                .Concat(NeighbourStalls.PricesPaid(call, item.Id)).DefaultIfEmpty().ToList();
            // Obstacle gives null when nothing prevents a listing. An item with an obstacle is
            // still described, just not as available.
            var mayList = Selling.Obstacle(call, item) is null;
            return new FleaMarketItemConditionInfo
            {
                ItemDetail = ItemService.Describe(call, item),
                Available = mayList,
                CanDisplay = mayList,
                MinPrice = least,
                MaxPrice = most,
                MinMarketPrice = paid.Min(),
                MaxMarketPrice = paid.Max(),
            };
        });

    /// <summary>
    /// Items are listed by ItemId, but later changes name the listing by DisplayId, as a keeper can
    /// have several listings of one item.
    /// </summary>
    public override Task<FleaMarketStoreInfo> DisplayItem(FleaMarketItemInfo request, ServerCallContext context) =>
        Keep(context, (call, _) => Selling.List(call, request.ItemId, request.Price));

    public override Task<FleaMarketStoreInfo> CancelDisplayItem(FleaMarketItemInfo request, ServerCallContext context) =>
        Keep(context, (call, _) => Selling.Withdraw(call, request.DisplayId));

    public override Task<FleaMarketStoreInfo> ChangePrice(FleaMarketItemInfo request, ServerCallContext context) =>
        Keep(context, (call, _) => Selling.Reprice(call, request.DisplayId, request.Price));

    /// <summary>
    /// IsSold is tested along with the id, so an unsold listing can't vanish this way; that takes
    /// CancelDisplayItem. An id that isn't found changes nothing.
    /// </summary>
    public override Task<FleaMarketStoreInfo> CleanupSoldItem(FleaMarketItemInfo request, ServerCallContext context) =>
        Keep(context, (_, stall) => stall.Listings.RemoveAll(listing => listing.IsSold && listing.Id == request.DisplayId));

    /// <summary>
    /// Just the listings go. The StallSale documents behind the history aren't touched.
    /// </summary>
    public override Task<FleaMarketStoreInfo> CleanupSoldItemAll(Empty request, ServerCallContext context) =>
        Keep(context, (_, stall) => stall.Listings.RemoveAll(listing => listing.IsSold));

    /// <summary>Listings that aren't named follow in their old order.</summary>
    public override Task<FleaMarketStoreInfo> ChangeDisplayItemOrder(
        FleaMarketChangeDisplayItemOrderRequest request, ServerCallContext context) => Keep(context, (_, stall) => stall.Listings =
        [.. stall.Listings.OrderBy(listing => request.DisplayId.IndexOf(listing.Id) is >= 0 and var place ? place : int.MaxValue)]);

    public override Task<FleaMarketStoreInfo> ChangeTitle(FleaMarketChangeStoreTitleRequest request, ServerCallContext context) =>
        Keep(context, (call, stall) =>
        {
            // The title that a long nickname gives may stay as it is.
            var isRenamed = request.Title != Stalls.Describe(call, call.Me).Title;
            var longest = call.Rules.Of<MarketRules>().TextLength;
            if (string.IsNullOrWhiteSpace(request.Title)) throw new Refusal("お店の名前を入力してください。");
            // The && binds before the ||: a title is measured just when it is changed, the message
            // every time. Exactly the longest length is still allowed.
            if (isRenamed && request.Title.Length > longest || request.StoreMessage.Length > longest)
                throw new Refusal($"{longest}文字以内で入力してください。");

            // The plain title is stored as an empty string and not as text, so that a title made
            // from the profile isn't fixed to what the profile says now.
            if (isRenamed) stall.Title = request.Title == Stalls.PlainTitle(call.Get<ProfileState>(call.Me)) ? "" : request.Title;
            stall.Message = request.StoreMessage;
        });

    public override Task<FleaMarketStoreInfo> ChangeStoreInterior(
        FleaMarketChangeStoreInteriorRequest request, ServerCallContext context) => Keep(context, (call, stall) =>
        {
            // Set before the check, since InteriorOf reads the id from the stall. If it answers
            // with another interior, the requested one can't be used.
            stall.InteriorId = request.InteriorId;
            if (Stalls.InteriorOf(call, stall).InteriorId != request.InteriorId) throw new Refusal("内装が見つかりませんでした。");
        });

    public override Task<FleaMarketClaimRevenueReply> ClaimRevenue(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // The total and the list of the reply come from the same entries and so agree. The stall
        // is described after the claim, so its HasRevenue is up to date.
        var sales = Selling.Claim(call);
        return new FleaMarketClaimRevenueReply
        {
            Vozi = sales.Sum(sale => sale.Price),
            ItemList = { sales },
            MyStoreInfo = Stalls.Describe(call, call.Me),
        };
    });

    /// <summary>Changes the own stall and answers with it.</summary>
    Task<FleaMarketStoreInfo> Keep(ServerCallContext context, Action<Call, Stall> change) => world.Run(context, call =>
    {
        // The order matters: traders are checked before the stall is opened for editing, and it is
        // described last so that the answer shows the change. A refusal thrown by the action skips
        // the description.
        Stalls.NeedTrader(call);
        change(call, call.Edit<Stall>(call.Me));
        return Stalls.Describe(call, call.Me);
    });
}
