namespace Corvel.Asset;

/// <summary>The switch for bundles straight from the sources. It stays off in this build: all come by download and cache.</summary>
public static class LocalAssetHelper
{
    public static bool UseLocalAsset() => false;

    public static void SetUseLocalAsset(bool use) { }
}
