namespace Corvel.UI;

/// <summary>The picture of a text, for all texts that look the same.</summary>
public sealed record TextureCache(string Key, Texture Texture)
{
    public bool IsValid => Key != "" && Texture.Live() != null;
}
