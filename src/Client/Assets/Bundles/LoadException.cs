namespace Corvel.Asset;

/// <summary>What the application hears of an asset that couldn't be loaded. Who asked for it just gets none.</summary>
public sealed class LoadException : Exception
{
    public LoadException(ErrorType error, long statusCode, string assetBundle, Exception? exception)
        : base($"AssetLoadError : {error} status : {statusCode} name : {assetBundle} {exception}", exception)
    {
        Error = error;
        HttpStatusCode = statusCode;
        AssetBundle = assetBundle;
    }

    public LoadException(ErrorType error, string assetBundle, string asset, Exception? exception)
        : base($"AssetLoadError : {error} name : {assetBundle}.{asset} {exception}", exception)
    {
        Error = error;
        HttpStatusCode = -1;
        AssetBundle = assetBundle;
        Asset = asset;
    }

    public ErrorType Error { get; }

    /// <summary>-1 when no answer of the server is to blame.</summary>
    public long HttpStatusCode { get; }

    public string AssetBundle { get; }
    public string Asset { get; } = "";

    /// <summary>A missing thumbnail is no reason to leave the game.</summary>
    public bool IsOfThumbnail => AssetBundle.Split('/') is [_, var kind, ..] && kind.StartsWith("thumbs", StringComparison.Ordinal);
}
