namespace Varnel.Ostrel.Tutorial;

/// <summary>One picture that explains a feature. A tap anywhere closes it.</summary>
[Screen(SubLayerType.Tips, LayerType.Front, LayerStyle.Popup, Overlap = true)]
public sealed class TipsLayer : AbstractSubLayer
{
    [FromTemplate] Image image = null!;
    [FromTemplate] Q7RawImage rawImage = null!;

    /// <summary>Its own shade fades with it, so one tip gives way to the next without a flash.</summary>
    public override bool UseCurtain => false;

    public void SetSprite(Sprite? sprite)
    {
        rawImage.LoadDispose();
        rawImage.Node.Active = false;
        image.Node.Active = sprite != null;
        image.Sprite = sprite;
        if (sprite != null) image.NativeSize();
    }

    /// <summary>The picture appears when it has arrived.</summary>
    public void SetSprite(string url)
    {
        image.Node.Active = false;
        rawImage.SetTextureAsync(url, setNativeSize: true);
    }
}
