/*
 * Shows a text as a picture when it isn't drawn in real time. Hash identifies the picture;
 * UpdateTexture is given a cache entry, and Show puts its texture into a child box made on first
 * use. DropImage forgets hash and texture when text or style changes but leaves the picture
 * enabled, which makes IsTextDirty report that a new one is needed.
 */
namespace Corvel.UI;

using System.Globalization;
using System.Security.Cryptography;
using System.Text;

partial class NativeText
{
    string hash = "";
    Picture? rawImage;

    /// <summary>Equal texts have equal ones and share one picture. Empty for texts that need none.</summary>
    public string Hash
    {
        get
        {
            if (hash == "" && !IsRealTime && defaultText != "") hash = ToHash();
            return hash;
        }
    }

    /// <summary>Quality for the encoder; below 0 it keeps every pixel.</summary>
    internal int ImageQuality => renderType == RenderType.Jpeg ? jpegQuality * 10 : -1;

    internal RenderType Type => renderType;

    public bool EqualTexture(TextureCache cache) => rawImage != null && rawImage.Source == cache.Texture;

    public void UpdateTexture(TextureCache? cache)
    {
        if (IsRealTime) DestroyRawImage();
        else if (cache is { IsValid: true }) Show(cache.Texture);
        else if (rawImage != null)
        {
            rawImage.Source = null;
            // IsTextDirty counts an enabled picture without a source as dirty; switching it off
            // ends that.
            rawImage.Enabled = false;
        }
    }

    public void DestroyRawImage()
    {
        rawImage?.Node.Destroy();
        rawImage = null;
    }

    void Show(Texture texture)
    {
        if (rawImage == null)
        {
            rawImage = new Box("label", Node).Add<Picture>();
            rawImage.Box.SetAlignment(Align == Align.Center ? Align.Center : Align.TopLeft);
        }
        rawImage.Enabled = Node.Running && displayEnable;
        rawImage.Source = texture;

        var size = new Vector2(preferredHeight * texture.Width / texture.Height, preferredHeight);
        // A 300 by 100 texture at preferredHeight 40 gives 120 by 40; maximumWidth 60 makes that
        // 60 by 20.
        if (maximumWidth >= 1 && size.X > maximumWidth) size *= maximumWidth / size.X;
        rawImage.Box.Grow = size;
    }

    void DropImage()
    {
        hash = "";
        if (rawImage != null) rawImage.Source = null;
    }

    string ToHash()
    {
        // The invariant culture keeps the hash the same whatever the device's number format.
        var content = string.Create(CultureInfo.InvariantCulture,
            $"{renderType}{Box.Rect.Width}{defaultText}{Size}{Color}{backgroundColor}");
        return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(content)));
    }
}
