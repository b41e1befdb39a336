namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Stores;

/// <summary>Waiting for a store that is announced.</summary>
public sealed class PremiumWait(ShopVisit shop) : AbstractHandler(shop.App)
{
    /// <summary>How long before the opening a waiting player is reminded.</summary>
    static readonly TimeSpan NoticeLead = TimeSpan.FromMinutes(5);

    readonly SerialDisposable watch = new();

    LimitedStoreModel Stores => shop.Model.Store;

    /// <summary>Watches for the opening, in place of any earlier watch.</summary>
    public void Follow()
    {
        var waited = Stores.WaitStoreId;
        if (Find(waited.Value) is { HasStarted: true }) waited.Value = "";
        watch.Disposable = waited
            .Select(id => TimeUtility.GetSecondsUpdateObservable().Select(_ => id).Where(HasOpened).Take(1))
            .Switch().Subscribe(OnOpened);
    }

    public void Ask(string storeId) => AskAsync(storeId).Forget(Gone);

    protected override void OnDispose() => watch.Dispose();

    ThemeItem? Find(string storeId) => Stores.GetThemeData(storeId, MainCategory.Shop);

    async Task AskAsync(string storeId)
    {
        if (Find(storeId) is not { } store) return;

        (await OpenOnceAsync<ShopPremiumWaitConfirmLayer>())?.Initialize(
            storeId, Stores.WaitStoreId.Value, store.Thumbnail, store.Name, store.StartDate.ToLocal(), store.EndDate.ToLocal(),
            id => WaitForAsync(id, store.StartDate).Forget(Gone));
    }

    /// <param name="storeId">Empty ends the wait.</param>
    async Task WaitForAsync(string storeId, DateTime opening)
    {
        if (await Stores.WaitForShopAsync(storeId) is null) return;

        var notification = shop.App.Notification;
        notification?.CancelSpecialShopOpening();
        if (storeId != "" && opening - TimeUtility.CurrentUtc > NoticeLead)
            notification?.ReserveSpecialShopOpening((opening - NoticeLead).ToLocal());
    }

    /// <summary>Without a store to wait for, the first of those that are announced counts.</summary>
    bool HasOpened(string storeId) =>
        storeId == "" ? TimeUtility.CurrentUtc >= Stores.EarliestPremiumOpenTime : Find(storeId) is { HasStarted: true };

    void OnOpened(string storeId)
    {
        if (Find(storeId) is not { } store)
        {
            shop.Lists.HidePremiumNote();
            return;
        }

        Stores.WaitStoreId.Value = "";
        shop.Lists.OpenAwaited(store);
    }
}
