namespace Varnel.Ostrel.Server.Money;

using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Stands in for a platform's store: it takes orders, but no money, and signs a receipt for each.</summary>
public static class PlatformStore
{
    const int MostOpenOrders = 50;

    public static StoreCatalog Catalog(Call call) => new()
    {
        Listings =
        {
            from ware in Ware.All(call)
            select new StoreListing { ProductId = ware.Id, Title = ware.Name, Price = ware.Price, CurrencyCode = "JPY" },
        },
    };

    /// <summary>What the customer hasn't confirmed yet, and the subscriptions that run.</summary>
    public static OrderList Orders(Call call, string customer) =>
        new() { Orders = { Open(call, customer).Select(order => Describe(call, order)) } };

    /// <summary>Nobody but players can order, and nobody without end. Nobody pays twice for what is still open: that order is the answer. A cancelled order is empty.</summary>
    public static Order Place(Call call, string customer, OrderRequest request)
    {
        var ware = Ware.Find(call, request.ProductId) ?? throw new Refusal("no such product");
        if (request.Payment is not (Payment.Paid or Payment.Later)) return new Order();
        if (Open(call, customer).FirstOrDefault(order => order.Product == ware.Id) is { } open)
            return open.Buyer == request.Buyer && !open.IsConfirmed ? Describe(call, open) : throw new Refusal("already owned");

        if (!Buyers(call).Contains(request.Buyer)) throw new Refusal("no such buyer");
        if (call.All<StoreOrder>(0).Count(order => order.Buyer == request.Buyer && !IsCredited(call, order)) >= MostOpenOrders)
            throw new Refusal("too many open orders");

        if (call.Find<StoreKey>(0) is null) call.Edit<StoreKey>(0).Secret = RandomNumberGenerator.GetBytes(32);
        var order = call.Edit<StoreOrder>(0, call.NewId());
        order.Customer = customer;
        order.Buyer = request.Buyer;
        order.Product = ware.Id;
        order.PaidAt = call.Now + (request.Payment == Payment.Later ? call.Rules.Of<MoneyRules>().PayLaterSeconds * Time.Second : 0);
        order.Until = ware.PassDays > 0 ? order.PaidAt + ware.PassDays * Time.Day : 0;
        return Describe(call, order);
    }

    public static Order Confirm(Call call, string customer, string orderId)
    {
        var order = call.Find<StoreOrder>(0, orderId);
        if (order?.Customer != customer || !IsPaid(call, order)) throw new Refusal("no such paid order");

        call.Edit(order).IsConfirmed = true;
        return new Order { Id = order.Id, ProductId = order.Product, Confirmed = true };
    }

    /// <summary>Drops the orders of those who have never been players. A player's payment stays until it is credited, however late.</summary>
    public static void Tidy(Call call)
    {
        var buyers = Buyers(call);
        foreach (var order in call.All<StoreOrder>(0).Where(order => !buyers.Contains(order.Buyer) && !IsCredited(call, order)))
            call.Delete(order);
    }

    /// <summary>What a receipt says, if this store has signed it.</summary>
    public static Receipt? Verify(Call call, string receipt) =>
        call.Find<StoreKey>(0) is not null && PlatformStoreTerms.Read(receipt) is { } claims
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Sign(call, claims)), Encoding.UTF8.GetBytes(receipt))
            ? claims
            : null;

    /// <summary>All that a buyer has paid, on any device. The store tells this to the game's server only.</summary>
    public static List<StoreOrder> PaidBy(Call call, string buyer) =>
        [.. call.All<StoreOrder>(0).Where(order => order.Buyer == buyer && IsPaid(call, order)).OrderBy(order => order.PaidAt)];

    public static Receipt ReceiptOf(Call call, StoreOrder order) => new()
    {
        OrderId = order.Id,
        ProductId = order.Product,
        Buyer = order.Buyer,
        Pending = !IsPaid(call, order),
        ExpireTime = order.Until,
    };

    static HashSet<string> Buyers(Call call) =>
        [.. call.All<AccountState>().Where(account => account.SignedInAt > 0).Select(account => Charges.BuyerOf(call.As(account.Owner)))];

    static bool IsCredited(Call call, StoreOrder order) => call.Find<Redemption>(0, order.Id) is not null;

    static bool IsPaid(Call call, StoreOrder order)
    {
        var delay = call.Rules.Of<MoneyRules>().PayLaterSeconds * Time.Second;
        return call.Now >= call.EndOf(order.PaidAt - delay, delay);
    }

    static IEnumerable<StoreOrder> Open(Call call, string customer) => call.All<StoreOrder>(0)
        .Where(order => order.Customer == customer && (!order.IsConfirmed || call.Now < order.Until))
        .OrderBy(order => order.Id, StringComparer.Ordinal);

    static Order Describe(Call call, StoreOrder order) => new()
    {
        Id = order.Id,
        ProductId = order.Product,
        Confirmed = order.IsConfirmed,
        Receipt = Sign(call, ReceiptOf(call, order)),
    };

    static string Sign(Call call, Receipt receipt)
    {
        var claims = receipt.ToByteArray();
        return $"{Convert.ToBase64String(claims)}.{Convert.ToBase64String(HMACSHA256.HashData(call.Get<StoreKey>(0).Secret, claims))}";
    }
}
