/*
 * Sells products through HTTP requests to a store server and passes their orders to the listener.
 * InitializeAsync must succeed first, as it fills the products that Find, restoring and polling
 * look in. New, restored and still unconfirmed orders go through Report, which confirms those the
 * listener accepts and starts PollAsync for deferred payments. Confirmations are marked locally at
 * once and kept in a set until the store answers, so a failed one goes out again with the next
 * confirmation or purchase.
 */
namespace Varnel.Ostrel.Billing;

using Google.Protobuf;
using Varnel.Ostrel.Proto.Platform;

/// <summary>The device's side of the stand-in store. It reports each order until that is confirmed, also after a restart.</summary>
/// <param name="buyer">The obfuscated account id that new orders carry.</param>
public sealed class PlatformStore(string address, string buyer, LayerHandler layers, IStoreListener listener) : Thing
{
    const float Timeout = 10;
    const double PollSeconds = 10;

    readonly Dictionary<string, StoreProduct> products = [];

    /// <summary>Orders whose confirmation hasn't reached the store yet.</summary>
    readonly HashSet<string> confirmations = [];
    bool isPolling;

    public StoreProduct? Find(string productId) => products.GetValueOrDefault(productId);

    public async Task InitializeAsync(IEnumerable<string> consumableIds, IEnumerable<string> subscriptionIds)
    {
        // Both answers are needed before products changes, so a failed start leaves it as it was.
        if (await SendAsync("products", StoreCatalog.Parser) is not { } catalog || await LoadOrdersAsync() is not { } orders)
        {
            listener.OnInitializeFailed("the store doesn't answer");
            return;
        }

        var listings = catalog.Listings.ToDictionary(listing => listing.ProductId);
        foreach (var id in consumableIds) products[id] = new(id, isSubscription: false, listings.GetValueOrDefault(id));
        foreach (var id in subscriptionIds) products[id] = new(id, isSubscription: true, listings.GetValueOrDefault(id));
        // Orders are attached before OnInitialized, so the listener can already read receipts
        // there; reports follow only after it. An order for an id in neither list is skipped here
        // but still reported below if unconfirmed.
        foreach (var order in orders) Find(order.ProductId)?.Order = order;
        listener.OnInitialized();
        foreach (var order in orders.Where(order => !order.Confirmed)) Report(order);
    }

    public async Task PurchaseAsync(StoreProduct product)
    {
        var payment = await AskAsync(product.Listing!);
        await SendConfirmationsAsync();
        // A cancelled choice is sent too. Null or an empty Id counts as failure, and payment then
        // tells a cancellation from a refusal or a lost connection.
        var order = await SendAsync("orders", Order.Parser, new OrderRequest { ProductId = product.Id, Buyer = buyer, Payment = payment });
        if (order is null or { Id: "" })
        {
            listener.OnPurchaseFailed(product, isCancelled: payment == Payment.Cancelled);
            return;
        }

        if (IsDeferred(order)) listener.OnPurchaseDeferred(product);
        Report(order);
    }

    public void Confirm(StoreProduct product)
    {
        if (product.Order is not { Confirmed: false } order) return;

        // Set before the store knows, so a second call returns early and polling no longer counts
        // the order as waiting.
        order.Confirmed = true;
        confirmations.Add(order.Id);
        SendConfirmationsAsync().Forget(Gone);
    }

    /// <summary>Reports the running subscriptions anew; false if the store doesn't answer.</summary>
    public async Task<bool> RestoreAsync()
    {
        if (await LoadOrdersAsync() is not { } orders) return false;

        foreach (var order in orders.Where(order => Find(order.ProductId) is { IsSubscription: true })) Report(order);
        return true;
    }

    async Task<Payment> AskAsync(StoreListing listing)
    {
        using var hidden = layers.HideLoading();
        return await (await layers.OpenAsync<StoreSheet>()).AskAsync(listing, Gone);
    }

    static bool IsDeferred(Order? order) => PlatformStoreTerms.Read(order?.Receipt ?? "") is { Pending: true };

    void Report(Order order)
    {
        // This product isn't added to products, so Find still returns null for its id.
        var product = Find(order.ProductId) ?? new(order.ProductId, isSubscription: false, listing: null) { IsRegistered = false };
        product.Order = order;
        if (listener.ProcessPurchase(product)) Confirm(product);
        if (IsDeferred(order) && !isPolling) PollAsync().Forget(Gone);
    }

    /// <summary>Looks for the payments that were put off, until all have come.</summary>
    async Task PollAsync()
    {
        // Set before the first await, so a Report in the meantime can't start a second loop.
        isPolling = true;
        while (products.Values.Any(IsWaiting))
        {
            await Wait.Seconds(PollSeconds, Gone);
            // No answer counts as an empty list, and the next round tries again.
            foreach (var order in await LoadOrdersAsync() ?? [])
            {
                // Report replaces the product's order, so a product whose payment has come stops
                // waiting and isn't reported again from the same list.
                if (!IsDeferred(order) && Find(order.ProductId) is { } product && IsWaiting(product)) Report(order);
            }
        }
        isPolling = false;

        static bool IsWaiting(StoreProduct product) => product.Order is { Confirmed: false } order && IsDeferred(order);
    }

    async Task SendConfirmationsAsync()
    {
        // Iterates over a copy, as Confirm may add an id while a request is awaited.
        foreach (var id in confirmations.ToArray())
        {
            if (await SendAsync($"orders/{id}/confirm", Order.Parser, new Order { Id = id }) is not null) confirmations.Remove(id);
        }
    }

    async Task<IReadOnlyList<Order>?> LoadOrdersAsync() => (await SendAsync("orders", OrderList.Parser))?.Orders;

    /// <summary>Null if the store refuses or can't be reached.</summary>
    async Task<T?> SendAsync<T>(string path, MessageParser<T> parser, IMessage? body = null) where T : class, IMessage<T>
    {
        using var request = new WebRequest($"{address}/{path}")
        {
            Method = body is null ? "GET" : "POST",
            Body = body?.ToByteArray(),
            Timeout = Timeout,
        };
        request.Headers[PlatformStoreTerms.CustomerHeader] = Device.Id;
        await request.SendAsync(Gone);
        return request.Failure == Failure.None ? parser.ParseFrom(request.Bytes) : null;
    }
}
