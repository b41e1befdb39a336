namespace Corvel.Asset;

/// <summary>One version of the content, as its lists describe it.</summary>
public sealed class ManifestItem(
    string hash, BundleManifest? manifest, AssetBundleSizeManifest sizeManifest, AssetBundleCrcManifest crcManifest)
{
    /// <summary>The folder that it lies in.</summary>
    public string Hash => hash;

    public BundleManifest? Manifest => manifest;
    public AssetBundleSizeManifest SizeManifest => sizeManifest;
    public AssetBundleCrcManifest CrcManifest => crcManifest;

    /// <summary>For a fixed version: the bundles that are taken from it.</summary>
    public string[] Targets { get; init; } = [];
}
