namespace Varnel.Ostrel.Billing;

/// <summary>Hears from the platform's store, on the main loop.</summary>
public interface IStoreListener
{
    void OnInitialized();
    void OnInitializeFailed(string reason);

    /// <summary>An order is new, still unconfirmed, or restored. True lets the store finish it; else it is confirmed later.</summary>
    bool ProcessPurchase(StoreProduct product);
    void OnPurchaseFailed(StoreProduct product, bool isCancelled);
    void OnPurchaseDeferred(StoreProduct product);
}
