/*
 * Lists players' items, pages through the acting player's item history and sets what lies in their
 * cloak. Both item lists come from Items.List. GetHistory narrows the HistoryEntry records by
 * direction, category and filter, using CategoryOf and IsAskedFor, and Describe turns each one
 * into a row. A currency is recorded as an item with a fixed id from Wallet, which is why the
 * helpers single those ids out.
 */
namespace Varnel.Ostrel.Server.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The player's bag, its history and the cloak.</summary>
public sealed class UserItemService(World world) : UserItemEntity.UserItemEntityBase
{
    /// <summary>More than fits on the screen: only dragging past the end asks for the next page.</summary>
    const int HistoryRows = 30;

    public override Task<UserItemListReply> UserItemList(UserItemListRequest request, ServerCallContext context) =>
        world.Run(context, call => Items.List(call, call.Me, request.SearchList));

    /// <summary>
    /// Players.Find refuses codes that are unknown, belong to a withdrawn player or to somebody who
    /// has blocked the asker.
    /// </summary>
    public override Task<UserItemListReply> OtherUserItemList(OtherUserItemListRequest request, ServerCallContext context) =>
        world.Run(context, call => Items.List(call, Players.Find(call, request.MycodeRequest?.Mycode ?? ""), request.SearchList));

    public override Task<HistoryReply> GetHistory(HistoryRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // A positive count is a gain and anything else a use; each search type other than Use
        // shows gains. LastId is the last row the client has, so only smaller ids follow. Filter
        // and sorting must both compare ordinally, or rows would be skipped or repeated between
        // pages.
        var entries = call.All<HistoryEntry>(call.Me)
            .Where(entry => (entry.Count > 0) == (request.SearchType != ItemHistorySearchType.Use))
            .Where(entry => CategoryOf(call, entry) == request.Category && IsAskedFor(entry, request))
            .Where(entry => request.LastId == "" || string.CompareOrdinal(entry.Id, request.LastId) < 0)
            .OrderByDescending(entry => entry.Id, StringComparer.Ordinal)
            .Take(HistoryRows + 1).ToList();

        // One row more than a page was fetched, only to learn whether another page exists. With 31
        // found, 30 are sent and LastId is the id of the 30th; with exactly 30, LastId is empty
        // and the list ends.
        var page = entries.Take(HistoryRows).ToList();
        var lastId = entries.Count > HistoryRows ? page[^1].Id : "";
        return new HistoryReply { List = { page.Select(entry => Describe(call, entry)) }, LastId = lastId };
    });

    public override Task<Empty> UpdateCloakInfo(ItemIdList request, ServerCallContext context) => world.Do(context, call =>
    {
        // The request names the whole content that the cloak shall have, not just changes. As a
        // set, an id sent twice takes one place.
        var cloak = request.Id.ToHashSet();
        if (cloak.Count > Limits.Of(call, call.Me).CloakItemMax) throw new Refusal("クロークがいっぱいです。");
        if (cloak.Any(id => call.Find<OwnedItem>(call.Me, id) is null)) throw new Refusal("持っているアイテムを選んでください。");

        // Only items whose state differs are touched, so flipping is enough. If a and b are inside
        // and the request names b and c, a comes out, c goes in and b isn't edited.
        foreach (var item in call.All<OwnedItem>(call.Me).Where(item => item.InCloak != cloak.Contains(item.Id)))
        {
            call.Edit(item).InCloak = !item.InCloak;
        }
    });

    /// <summary>
    /// The quantity has no sign, since a list holds either gains or uses. Trim removes the line
    /// break left over when the name or the detail is empty, and a partner of 0 means that no other
    /// player took part.
    /// </summary>
    static History Describe(Call call, HistoryEntry entry) => new()
    {
        Id = entry.Id,
        ItemId = entry.ItemId,
        Qty = Math.Abs(entry.Count),
        Time = entry.At,
        Title = entry.Source.Title,
        SubTitle = $"{NameOf(call, entry)}\n{entry.Source.Detail}".Trim(),
        User = entry.Source.Partner == 0 ? null : call.DescribeBriefly(entry.Source.Partner),
    };

    /// <summary>A row has no other place for the item's name, nor for the amount of a currency.</summary>
    static string NameOf(Call call, HistoryEntry entry) => entry.ItemId switch
    {
        Wallet.VoziId => $"{Math.Abs(entry.Count)}zu",
        Wallet.ZoridoId => $"{Math.Abs(entry.Count)}ziv",
        _ => call.Content.Items.GetValueOrDefault(entry.ItemId)?.Name ?? "",
    };

    /// <summary>Only items are filtered; the other lists send along what was last chosen there.</summary>
    static bool IsAskedFor(HistoryEntry entry, HistoryRequest request)
    {
        if (request.Category != ItemHistoryCategory.Item) return true;
        // Values up to GetAll or UseAll mean no filter. Otherwise the entry's source must match,
        // by Gained for gains and by Used for uses.
        return entry.Count > 0
            ? request.GetItemType <= ItemHistoryGetFilterType.GetAll || request.GetItemType == entry.Source.Gained
            : request.UseItemType <= ItemHistoryUseFilterType.UseAll || request.UseItemType == entry.Source.Used;
    }

    /// <summary>
    /// An item that the content no longer knows has no category and ends up under Item, where
    /// NameOf gives it an empty name.
    /// </summary>
    static ItemHistoryCategory CategoryOf(Call call, HistoryEntry entry) => entry.ItemId switch
    {
        Wallet.VoziId => ItemHistoryCategory.Vozi,
        Wallet.ZoridoId => ItemHistoryCategory.Zorido,
        _ => call.Content.Items.GetValueOrDefault(entry.ItemId)?.Category
            is ItemCategory.Function or ItemCategory.GachaTicket or ItemCategory.EventTicket
            ? ItemHistoryCategory.Etc
            : ItemHistoryCategory.Item,
    };
}
