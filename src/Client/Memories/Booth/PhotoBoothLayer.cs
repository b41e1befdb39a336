/*
 * Switches between two states, the live render target with the shutter and a still photo without
 * it. Setup must come first, since it hands over the textures and starts in the live state;
 * SetPreviewPhoto then turns from one to the other. The taps go out as observables, so what a
 * button does is decided by the subscriber.
 */
namespace Varnel.Ostrel.Memories;

/// <summary>The booth's viewfinder and buttons. Touches elsewhere and the back key pass by.</summary>
[Screen(SubLayerType.PhotoBoothLayer, LayerType.Middle)]
public sealed class PhotoBoothLayer : AbstractSubLayer
{
    const double FlashTime = 0.5;

    [FromTemplate] Q7Button shutterBtn = null!, dressUpBtn = null!, closeBtn = null!;
    [FromTemplate] Picture background = null!, previewAvatar = null!, previewPhoto = null!;
    [FromTemplate] Image topBackground = null!, bottomBackground = null!, flashImage = null!;
    [FromTemplate] Node finder = null!;

    public override bool IgnoreBack => true;

    public Observable<Unit> ShutterObservable => shutterBtn.Clicked;
    public Observable<Unit> DressUpObservable => dressUpBtn.Clicked;
    public Observable<Unit> CloseObservable => closeBtn.Clicked;

    public void Setup(RenderTarget avatarTexture, Texture? backgroundTexture, Color topColor, Color bottomColor)
    {
        previewAvatar.Source = avatarTexture;
        background.Source = backgroundTexture;
        background.Node.Active = backgroundTexture != null;
        topBackground.Color = topColor;
        bottomBackground.Color = bottomColor;
        SetPreviewPhoto(null);
    }

    /// <summary>Shows a shot in place of the live picture and the shutter; null brings them back.</summary>
    public void SetPreviewPhoto(Texture? photo)
    {
        previewPhoto.Source = photo;
        previewPhoto.Node.Active = photo != null;
        // One condition drives all three nodes, so no second shot can be asked for while the first
        // is on show.
        previewAvatar.Node.Active = finder.Active = shutterBtn.Node.Active = photo == null;
    }

    public async Task FlashAsync()
    {
        // The last flash left the alpha at 0, so full white must be set again before the image is
        // shown.
        flashImage.Color = Color.White;
        flashImage.Node.Active = true;
        await flashImage.TweenAlpha(0, FlashTime);
        flashImage.Node.Active = false;
    }
}
