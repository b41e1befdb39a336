/*
 * Plays the client's part in a purchase for the tests. gRPC calls go over the player's connection,
 * orders go over HTTP to the store under the world's web address, and Act works on the world
 * directly in the player's name. A purchase runs through NumberAsync, OrderAsync, ChargeAsync and
 * ConfirmAsync; BuyAsync does all four, while tests call single steps to interrupt or reorder
 * them. The store is told only the device when orders are listed, so buyers on one device see the
 * same list.
 */
namespace Varnel.Ostrel.Server.Tests.Money;

using Google.Protobuf;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.World;

/// <summary>A player at a device, who goes through the steps of a purchase one by one.</summary>
sealed class Buyer(TestWorld world, TestPlayer player, string device)
{
    public const int Adult = 3;

    public TestPlayer Player => player;
    public InAppPurchase.InAppPurchaseClient Purchases => new(player.Connection);
    public long Vozi => Act(call => call.Get<Wallet>(call.Me).Vozi);

    public static async Task<Buyer> JoinAsync(TestWorld world, string device = "phone") => new(world, await world.JoinAsync(), device);

    public T Act<T>(Func<Call, T> body) => world.Server.World.Act(player.Id, body);

    public async Task<VoziShopInfo> ShopAsync() => await new Billing.BillingClient(player.Connection).GetAsync(new ClientVersion());

    public async Task<TakeChargeNoRes> NumberAsync(string product, int age = Adult) =>
        await Purchases.TakeChargeNoAsync(new TakeChargeNoReq { ProductId = product, AgeType = age });

    /// <summary>
    /// The order names its buyer as Charges.BuyerOf gives it, because the request header tells the
    /// store only the device.
    /// </summary>
    public async Task<Order> OrderAsync(string product, Payment payment = Payment.Paid) => Order.Parser.ParseFrom(
        await SendAsync("orders", new OrderRequest { ProductId = product, Buyer = Act(Charges.BuyerOf), Payment = payment }));

    public async Task<IReadOnlyList<Order>> OrdersAsync() => OrderList.Parser.ParseFrom(await SendAsync("orders")).Orders;

    public async Task<StartChargeRes> ChargeAsync(string number, string product, string receipt) =>
        await Purchases.StartChargeAsync(new StartChargeReq { ChargeNoStr = number, ProductId = product, PurchaseReceipt = receipt });

    public async Task<StartChargeRes> BuyAsync(string product)
    {
        var number = await NumberAsync(product);
        var order = await OrderAsync(product);
        var answer = await ChargeAsync(number.ChargeNoStr, product, order.Receipt);
        // A refused number surfaces here, as the message of the failed assertion. The order is
        // confirmed only after this, so a failed charge leaves it unconfirmed.
        Assert.True(answer.Success, number.ErrorInfo?.ErrorMsg);
        await ConfirmAsync(order);
        return answer;
    }

    public Task ConfirmAsync(Order order) => SendAsync($"orders/{order.Id}/confirm", order);

    /// <summary>Goes as far as the list of products.</summary>
    public async Task LogInAsync()
    {
        // Opens a new session for the same account; this buyer's own connection stays as it was.
        var session = await world.SignInAsync(Act(call => call.Get<Server.Player.AccountState>(call.Me).Uid));
        await new Billing.BillingClient(session.Connection).GetProductIDListAsync(new Empty());
    }

    public async Task<StartChargeRes> RestoreAsync(Order order) => await Purchases.SubscriptionRestoreAsync(
        new SubscriptionRestoreReq { ProductId = order.ProductId, PurchaseReceipt = order.Receipt, DeviceId = device });

    /// <summary>
    /// Sends a GET without a body and a POST of the protobuf bytes with one. An HTTP error status
    /// throws.
    /// </summary>
    async Task<byte[]> SendAsync(string path, IMessage? body = null)
    {
        using var web = new HttpClient { DefaultRequestHeaders = { { PlatformStoreTerms.CustomerHeader, device } } };
        var address = $"{world.Server.WebAddress}/store/{path}";
        using var answer = await (body is null ? web.GetAsync(address) : web.PostAsync(address, new ByteArrayContent(body.ToByteArray())));
        return await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
    }
}
