/*
 * Adds an icon to ToastLayer, with the sprite looked up by toast type in the holder that it
 * inherits.
 */
namespace Varnel.Ostrel;

/// <summary>A toast with a picture.</summary>
[Screen(SubLayerType.ToastImage, LayerType.Front, LayerStyle.Toast, Overlap = true)]
public sealed class ToastImageLayer : ToastLayer
{
    [FromTemplate] Q7Image iconImage = null!;

    public void SetIcon(ToastType type, bool nativeSize)
    {
        iconImage.Sprite = GetSprite(type);
        if (nativeSize) iconImage.NativeSize();
    }
}
