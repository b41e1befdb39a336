namespace Corvel.Asset;

/// <summary>Leads to one version of the content, the folder named by the hash.</summary>
public sealed class AssetBundleManifestItem
{
    public ManifestType type;
    public string hash = "";
    public string version = "";
    public string[] targets = [];
}
