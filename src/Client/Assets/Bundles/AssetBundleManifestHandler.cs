namespace Corvel.Asset;

/// <summary>Knows what the content server offers: where each bundle lies, its hash, size and checksum, and what it needs.</summary>
public sealed class AssetBundleManifestHandler(AssetBundleHandlerParam param, string appVersion)
{
    internal const double ReloadSeconds = 600;
    const int Attempts = 3;

    string baseUrl = param.baseUrl;
    string routesName = param.manifestRoutesName;
    bool useFixed = true;
    ManifestItem? fixedManifest, cacheManifest, defaultManifest;
    double? lastUpdateTime;

    public bool IsValid => defaultManifest?.Manifest is not null;
    public string DefaultHash => defaultManifest?.Hash ?? "";

    /// <summary>The version whose bundles are used without asking the server where they lie on the device.</summary>
    public ManifestItem? CachePrioritize => useFixed ? cacheManifest : null;

    /// <summary>Asks the server again only after ten minutes, and fetches only versions that are new.</summary>
    public async Task LoadManifestAsync()
    {
        if (IsValid && Time.Real - lastUpdateTime < ReloadSeconds) return;

        try
        {
            for (var i = 0; i < Attempts && (i == 0 || !IsValid); i++)
            {
                var text = await ManifestHelper.LoadManifestHash(AssetPath.Join(baseUrl, "manifest"), routesName);
                if (text == "") return;

                await FollowAsync(Json.Read<AssetBundleManifestRoutes>(text) ?? throw new FormatException($"{routesName} can't be read"));
            }
            if (!IsValid) throw new InvalidDataException("manifest load failure.");
        }
        catch
        {
            fixedManifest = defaultManifest = null;
            throw;
        }
        lastUpdateTime = Time.Real;
    }

    public IReadOnlyList<string> GetAllAssetbundleNames() => defaultManifest?.Manifest?.Bundles ?? [];

    public IEnumerable<string> GetAssetBundleNames(string key) =>
        GetAllAssetbundleNames().Where(name => name.StartsWith(key, StringComparison.Ordinal));

    public string[] GetAllDependencies(string assetBundleName) => VersionOf(assetBundleName)?.Manifest?.Dependencies(assetBundleName) ?? [];

    /// <summary>All zeros for an unknown bundle.</summary>
    public Hash128 GetAssetBundleHash(string assetBundleName) => VersionOf(assetBundleName)?.Manifest?.Hash(assetBundleName) ?? default;

    public long GetAssetBundleSize(string assetBundleName) => VersionOf(assetBundleName)?.SizeManifest.GetSize(assetBundleName) ?? 0;

    public uint GetAssetBundleCrc(string assetBundleName) => VersionOf(assetBundleName)?.CrcManifest.GetCrc(assetBundleName) ?? 0;

    /// <summary>The folder of the bundle's version, as seen from the base address.</summary>
    public string GetAssetBundleFilePath(string assetBundleName) =>
        AssetPath.Join(VersionOf(assetBundleName)?.Hash ?? "", param.platformFolder);

    public void ChangeBaseUrl(string url)
    {
        if (!string.IsNullOrEmpty(url)) baseUrl = url;
    }

    public void ChangeRoutesStatus(string routes, bool followFixed)
    {
        useFixed = followFixed;
        if (!string.IsNullOrEmpty(routes)) routesName = routes;
    }

    public void Clear()
    {
        fixedManifest = defaultManifest = null;
        lastUpdateTime = null;
    }

    ManifestItem? VersionOf(string assetBundleName) =>
        fixedManifest?.Targets.Contains(assetBundleName) == true ? fixedManifest : defaultManifest;

    async Task FollowAsync(AssetBundleManifestRoutes routes)
    {
        if (useFixed)
        {
            fixedManifest = await LoadHashManifestAsync(routes.Find(route => route.type == ManifestType.Fixed), fixedManifest);
            cacheManifest = await LoadHashManifestAsync(routes.Find(route => route.type == ManifestType.CachePrioritize), cacheManifest);
        }
        var route = routes.Find(route => route.type == ManifestType.Version && route.version == appVersion)
            ?? routes.Find(route => route.type == ManifestType.Default);
        defaultManifest = await LoadHashManifestAsync(route, IsValid ? defaultManifest : null);
    }

    async Task<ManifestItem?> LoadHashManifestAsync(AssetBundleManifestItem? route, ManifestItem? old)
    {
        if (route is null) return null;
        if (route.hash == old?.Hash) return old;

        var address = AssetPath.Join(baseUrl, route.hash, param.platformFolder);
        var manifest = ManifestHelper.LoadManifestAsync(address, param.platformFolder, param.password);
        var sizes = ManifestHelper.LoadSizeManifestAsync(address, param.sizeManifestFileName, param.password);
        var crcs = ManifestHelper.LoadCrcManifestAsync(address, param.crcManifestFileName, param.password);
        await Task.WhenAll(manifest, sizes, crcs);
        var known = (await manifest)?.Bundles ?? [];
        return new(route.hash, await manifest, await sizes ?? ManifestHelper.CreateSizeManifest(""),
            await crcs ?? ManifestHelper.CreateCrcManifest(""))
        {
            Targets = route.type == ManifestType.Fixed ? [.. route.targets.Where(known.Contains)] : [],
        };
    }
}
