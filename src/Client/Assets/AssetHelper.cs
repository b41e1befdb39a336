namespace Varnel.Ostrel;

using System.Security;

/// <summary>Names on the content server, and the settings that assets need.</summary>
public static class AssetHelper
{
    public const string AssetBundleManifestRoutesName = "manifest_routes";
    public const string AssetBundleSizeManifestName = "AssetSize";
    public const string AssetBundleCrcManifestName = "AssetCrc";
    public const string AssetBundleCrcManifestEncryptedName = "AssetCrcEnc";

    /// <summary>The client is an Android phone wherever it runs.</summary>
    public const string AssetBundleFolderName = "Android";

    public static string CacheAssetPath => Path.Combine(Files.Cache, "assets");

    /// <summary>The password of everything ciphered on the device.</summary>
    public static async Task<SecureString> GetPasswordAsync()
    {
        var parameter = await Bundle.Builtin.LoadAsync<SecureParameter>("Config/SecureParameter")
            ?? throw new FileNotFoundException("Config/SecureParameter is missing");
        return new SecureString().Set(parameter.Password);
    }

    public static async Task<List<ConnectInfomation>> LoadServerListAsync() =>
        (await Bundle.Builtin.LoadAsync<ServerList>("Config/ServerList"))?.list ?? throw new FileNotFoundException("Config/ServerList");
}
