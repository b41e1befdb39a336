namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Stores;

// Waiting for a store that is announced.
partial class ShopScene
{
    /// <summary>How long before the opening a waiting player is reminded.</summary>
    static readonly TimeSpan NoticeLead = TimeSpan.FromMinutes(5);

    IDisposable? premiumWatch;

    void OnTapWait(string themeId) => AskToWaitAsync(themeId).Forget(Left);

    async Task AskToWaitAsync(string themeId)
    {
        if (model.Store.GetThemeData(themeId, MainCategory.Shop) is not { } theme) return;

        (await OpenOnceAsync<ShopPremiumWaitConfirmLayer>())?.Initialize(
            themeId, model.Store.WaitStoreId.Value, theme.Thumbnail, theme.Name, theme.StartDate, theme.EndDate,
            storeId => WaitForAsync(storeId, theme.StartDate).Forget(Left));
    }

    /// <param name="storeId">Empty ends the wait.</param>
    async Task WaitForAsync(string storeId, DateTime opening)
    {
        if (await model.Store.WaitForShopAsync(storeId) is null) return;

        Notification?.CancelSpecialShopOpening();
        if (storeId != "" && opening.ToUniversalTime() - TimeUtility.CurrentUtc > NoticeLead)
            Notification?.ReserveSpecialShopOpening(opening - NoticeLead);
    }

    /// <summary>Follows the store that the player waits for, in place of any earlier watch.</summary>
    void SetupPremiumOpenInfo()
    {
        premiumWatch?.Dispose();
        var waited = model.Store.WaitStoreId;
        if (model.Store.GetThemeData(waited.Value, MainCategory.Shop) is { HasStarted: true }) waited.Value = "";
        premiumWatch = waited
            .Select(id => TimeUtility.GetSecondsUpdateObservable().Select(_ => id).Where(HasOpened).Take(1))
            .Switch().Subscribe(OnPremiumOpen).AddTo(stay!);

        bool HasOpened(string id) => id == ""
            ? TimeUtility.CurrentUtc >= model.Store.EarliestPremiumOpenTime
            : model.Store.GetThemeData(id, MainCategory.Shop) is { HasStarted: true };
    }

    /// <summary>The store that was waited for opens by itself, if the player still looks at its list.</summary>
    void OnPremiumOpen(string storeId)
    {
        if (model.Store.GetThemeData(storeId, MainCategory.Shop) is not { } store)
        {
            ThemeList?.ForceHidePremiumNoteInfo();
            return;
        }

        model.Store.WaitStoreId.Value = "";
        if (model is { CurrentMainCategory: MainCategory.Shop, LootBoxStatus: LootBoxStatusType.Normal } && CanOpenShopDetail())
            OnSelectTheme(storeId, store.SubType);
    }
}
