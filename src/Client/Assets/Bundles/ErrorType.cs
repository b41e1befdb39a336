namespace Corvel.Asset;

public enum ErrorType
{
    /// <summary>A bundle didn't arrive whole, however often it was tried.</summary>
    DownloadError,

    /// <summary>The server refused a bundle.</summary>
    ClientError,

    ServerError,
    MissingManifest,
    MissingAssetBundle,

    /// <summary>The bundle has no such asset of that type.</summary>
    NotFoundAsset,
}
