/*
 * Answers the client's calls for sending a gift: the limits, whether a player can be given to, the
 * prices and the sending itself. It turns requests into offers and leaves the checks to Giving and
 * the prices to GiftPrices.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Prices and sends gifts.</summary>
public sealed class PresentService(World world) : Present.PresentBase
{
    /// <summary>
    /// The flag stands for the month's bonus alone; a running campaign doesn't set it.
    /// </summary>
    public override Task<SettingReply> Setting(Empty request, ServerCallContext context) => world.Run(context, call =>
        new SettingReply { SendItemCntMax = call.Rules.Of<GiftRules>().MostKinds, MonthTotalBonus = GiftPrices.HasDiscount(call) });

    /// <summary>
    /// An empty reply means yes, and a refusal means no.
    /// </summary>
    public override Task<Empty> CanPresent(MycodeRequest request, ServerCallContext context) =>
        world.Do(context, call => Giving.NeedFriend(call, Players.Find(call, request.Mycode)));

    public override Task<PriceInfoList> GetSendPrice(PriceInfoList request, ServerCallContext context) => world.Run(context, call =>
        new PriceInfoList { PriceInfoList_ = { request.PriceInfoList_.Select(row => GiftPrices.Of(call, row.Item ?? new())) } });

    public override Task<Empty> SendPresent(SendPresentRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var goods = request.ItemList.Select(item => new ItemIdAndQuantity { ItemId = item.Id, Quantity = item.Cnt });
        // The price that the client sends travels with the offer, and Surrender works out the
        // current one beside it.
        Giving.Send(call, Players.Find(call, request.Mycode), new() { ItemList = { goods }, Price = request.Price }, request.Message);
    });
}
