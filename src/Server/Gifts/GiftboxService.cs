/*
 * Answers the client's calls about the acting player's gift box: it lists the gifts, opens one, or
 * opens many. Each call runs inside the world, and GiftBox does the booking and deleting. Both
 * ways of opening settle the badge afterwards, once the opened gifts have left the box.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.World;

/// <summary>Lists and opens what waits in the gift box.</summary>
public sealed class GiftboxService(World world) : Giftbox.GiftboxBase
{
    public override Task<GiftboxListV2Reply> ListV2(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        GiftBox.Sweep(call);
        var gifts = GiftBox.Waiting(call).ToList();
        // Except also removes duplicates, so a friend with several gifts is described once and
        // ToDictionary meets no key twice. Sender 0, the game, is left out and later comes back
        // from the lookup as null.
        var senders = gifts.Select(gift => gift.Sender).Except([0]).ToDictionary(sender => sender, call.DescribeBriefly);
        var rows = gifts.Select(gift => Describe(call, gift, senders.GetValueOrDefault(gift.Sender)));
        return new GiftboxListV2Reply { Giftboxes = { rows } };
    });

    public override Task<GiftboxItemData> OpenV2(GiftboxOpenV2Request request, ServerCallContext context) => world.Run(context, call =>
    {
        // The key is looked up among the acting player's own gifts only. Unlike OpenAll, this
        // refuses a key that is gone or over.
        var opened = GiftBox.Open(call, call.Find<Gift>(call.Me, request.Key) ?? throw new Refusal("このギフトはもうありません。"));
        GiftBox.SettleBadge(call);
        return opened;
    });

    public override Task<GiftboxOpenAllReply> OpenAll(GiftboxOpenAllRequest request, ServerCallContext context) =>
        world.Run(context, call => OpenAll(call, request.KeyList));

    /// <summary>Keys that are gone or over are skipped.</summary>
    static GiftboxOpenAllReply OpenAll(Call call, IReadOnlyList<string> keys)
    {
        var reply = new GiftboxOpenAllReply();
        foreach (var key in keys)
        {
            // The deadline is checked before Open, which would throw and end the whole request
            // over one late gift.
            if (call.Find<Gift>(call.Me, key) is { } gift && !gift.IsOver(call.Now)) reply.ItemList.Add(GiftBox.Open(call, gift));
        }
        GiftBox.SettleBadge(call);
        reply.OpenedGiftCount = reply.ItemList.Count;
        // Skipped keys count against this: 5 keys with one over give 4 opened and false. An empty
        // list gives true.
        reply.AllGiftOpened = reply.ItemList.Count == keys.Count;
        return reply;
    }

    /// <summary>
    /// A null sender means a gift from the game, which leaves the user fields empty.
    /// </summary>
    static GiftboxItem Describe(Call call, Gift gift, UserInfoMini? sender) => new()
    {
        Key = gift.Id,
        Title = gift.Title,
        Text = gift.Text,
        ItemId = gift.ItemId,
        Qty = gift.Count,
        SendTime = gift.DeliveredAt,
        DeliveryTime = gift.DeliveredAt,
        ExpireTime = gift.Until,
        IsTimeLimitedItem = TimedTickets.Includes(call.Item(gift.ItemId)),
        IsUserPresent = sender != null,
        User = sender,
        Mycode = sender?.Mycode ?? "",
        Nickname = sender?.Nickname ?? "",
        ThumbUrl1 = sender?.AvorinInfos.ElementAtOrDefault(0)?.ThumbUrl ?? "",
        ThumbUrl2 = sender?.AvorinInfos.ElementAtOrDefault(1)?.ThumbUrl ?? "",
    };
}
