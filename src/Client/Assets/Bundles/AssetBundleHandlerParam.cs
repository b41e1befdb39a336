namespace Corvel.Asset;

using System.Security;

public sealed record AssetBundleHandlerParam(
    string baseUrl, string platformFolder, int parallelCount, int timeout, string[] commonAssetBundles,
    string manifestRoutesName, string sizeManifestFileName, string crcManifestFileName, string cachePath, SecureString? password);
