namespace Corvel.Asset;

public enum ManifestType
{
    /// <summary>For every version of the program.</summary>
    Default,

    /// <summary>Pinned for the bundles that the route lists.</summary>
    Fixed,

    /// <summary>For the program of one version only; goes before the default.</summary>
    Version,

    /// <summary>Bundles of this content that lie on the device are used without asking the server.</summary>
    CachePrioritize,
}
