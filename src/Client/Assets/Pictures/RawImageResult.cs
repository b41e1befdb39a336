namespace Varnel.Ostrel;

/// <summary>A picture as it came: from a file here, of which the address is then asked for news, or from a server.</summary>
public sealed record RawImageResult(Texture Texture, byte[] Bytes, string ETag, string OriginUrl)
{
    public bool Local => OriginUrl != "";
}
