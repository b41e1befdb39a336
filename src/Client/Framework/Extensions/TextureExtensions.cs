namespace Varnel.Ostrel;

/// <summary>Pictures of what cameras have painted. Their alpha is right as it is read.</summary>
public static class TextureExtensions
{
    public static Texture ToTexture(this RenderTarget target) => target.Read();

    /// <summary>An opaque picture, for photos and rooms.</summary>
    public static Texture CreateNestavelTexture(this RenderTarget target)
    {
        var texture = target.Read();
        foreach (ref var pixel in texture.Pixels) pixel = pixel with { A = 255 };
        texture.Upload();
        return texture;
    }
}
