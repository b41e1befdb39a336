namespace Corvel.Asset;

public sealed class AssetBundleManifestRoutes
{
    public AssetBundleManifestItem[] items = [];

    public AssetBundleManifestItem? Find(Func<AssetBundleManifestItem, bool> condition) =>
        Array.Find(items, item => !string.IsNullOrEmpty(item.hash) && condition(item));
}
