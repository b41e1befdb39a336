namespace Corvel.Asset;

using System.Globalization;
using System.Numerics;
using System.Security;
using System.Text;

/// <summary>
/// Fetches and reads the lists of the content server. A given password means that they are ciphered, each with its own name as salt.
/// </summary>
public static class ManifestHelper
{
    const string ManifestAsset = "AssetBundleManifest";

    public static async Task<string> LoadManifestHash(string baseUrl, string fileName)
    {
        using var request = new WebRequest(AssetPath.Join(baseUrl, fileName));
        await SendAsync(request, "manifest hash");
        return request.Text;
    }

    public static async Task<BundleManifest?> LoadManifestAsync(string baseUrl, string fileName, SecureString? password)
    {
        if (fileName == "") return null;

        using var request = new WebRequest(AssetPath.Join(baseUrl, fileName));
        await SendAsync(request, "AssetBundleManifest");
        using var file = Open(request.Bytes, password, fileName);
        if (await Bundle.LoadAsync(file) is not { } bundle) return null;

        var manifest = await bundle.LoadAsync<BundleManifest>(ManifestAsset);
        bundle.Unload(false);
        return manifest;
    }

    public static async Task<AssetBundleSizeManifest?> LoadSizeManifestAsync(string baseUrl, string fileName, SecureString? password) =>
        fileName == "" ? null : CreateSizeManifest(await LoadListAsync(baseUrl, fileName, password, "AssetBundle Size Manifest"));

    public static async Task<AssetBundleCrcManifest?> LoadCrcManifestAsync(string baseUrl, string fileName, SecureString? password) =>
        fileName == "" ? null : CreateCrcManifest(await LoadListAsync(baseUrl, fileName, password, "AssetBundle crc Manifest"));

    /// <summary>Keeps the ciphered checksums on the device. The old copy stays until the new one is whole.</summary>
    public static async Task DownloadCacheSecureCrc(string baseUrl, string fileName, string cachePath)
    {
        if (fileName == "") return;

        using var request = new WebRequest(AssetPath.Join(baseUrl, fileName)) { SaveTo = AssetPath.Join(cachePath, fileName) };
        await SendAsync(request, "AssetBundle crc Manifest");
    }

    /// <summary>The checksums kept on the device, or null without them.</summary>
    public static AssetBundleCrcManifest? CreateCrcManifestFromCache(string cachePath, string cachedFileName, SecureString password)
    {
        if (cachedFileName == "") return null;

        var path = AssetPath.Join(cachePath, cachedFileName);
        if (File.Exists(path)) return CreateCrcManifest(Decrypt(File.ReadAllBytes(path), password, cachedFileName));

        Log.Error($"File does not exist {path}");
        return null;
    }

    public static AssetBundleSizeManifest CreateSizeManifest(string body) => new(ParseDictionary<long>(body));

    public static AssetBundleCrcManifest CreateCrcManifest(string body) => new(ParseDictionary<uint>(body));

    /// <summary>Lines of a name, a space and a number. Of two lines with one name the later counts.</summary>
    public static Dictionary<string, T> ParseDictionary<T>(string src) where T : INumberBase<T>
    {
        var values = new Dictionary<string, T>();
        foreach (var line in src.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = line.Split(' ');
            if (words.Length < 2) throw new FormatException($"'{line}' has no value");

            values[string.Intern(words[0])] = T.Parse(words[1], NumberStyles.Integer, CultureInfo.InvariantCulture);
        }
        return values;
    }

    public static string Decrypt(byte[] bytes, SecureString? password, string salt)
    {
        using var reader = new StreamReader(Open(bytes, password, salt), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    internal static Stream Open(byte[] bytes, SecureString? password, string salt) => Open(new MemoryStream(bytes), password, salt);

    internal static Stream Open(Stream file, SecureString? password, string salt) =>
        password is null ? file : new SeekableAesStream(file, password.ToPlainText(), Encoding.UTF8.GetBytes(salt));

    static async Task<string> LoadListAsync(string baseUrl, string fileName, SecureString? password, string what)
    {
        using var request = new WebRequest(AssetPath.Join(baseUrl, fileName));
        await SendAsync(request, what);
        return Decrypt(request.Bytes, password, fileName);
    }

    static async Task SendAsync(WebRequest request, string what)
    {
        await request.SendAsync();
        if (request.Failure != Failure.None) throw new HttpRequestException($"download {what} in Error. => {request.Error}");
    }
}
