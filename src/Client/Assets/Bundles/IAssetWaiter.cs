namespace Corvel.Asset;

/// <summary>A waiter as the bundle system sees it, whatever the type of its assets.</summary>
public interface IAssetWaiter
{
    /// <summary>What nobody has answered yet, in the order asked.</summary>
    IEnumerable<IAssetRequest> Requests { get; }

    void SetBridge(WaiterBridge bridge);

    /// <summary>Answers who asked for this asset; null tells that it can't be had.</summary>
    void OnLoaded(string assetBundleName, string assetName, Thing? asset);

    /// <summary>Answers everybody who needs the bundle.</summary>
    void OnError(string assetBundleName);

    /// <summary>Drops what was asked for; nobody hears of it.</summary>
    void Clear();
}
