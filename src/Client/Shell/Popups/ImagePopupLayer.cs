/*
 * Adds a picture to the ordinary popup, whose texts and buttons are set up through the base class.
 * The SetImage methods fetch the sprite by its type and size it. The picture stays in its own base
 * node, or MoveToContent hides that and puts the picture into the content column.
 */
namespace Varnel.Ostrel;

using static Varnel.Ostrel.ImagePopupSpriteHolder;

/// <summary>A popup with a picture.</summary>
[Screen(SubLayerType.ImagePopup, LayerType.System, LayerStyle.Popup, Overlap = true)]
public sealed class ImagePopupLayer : PopupLayer
{
    [FromTemplate] Column contentLayoutGroup = null!;
    [FromTemplate] Q7Image image = null!;
    [FromTemplate] ImagePopupSpriteHolder spriteHolder = null!;

    /// <summary>
    /// Kept from the first use, because after MoveToContent the picture's parent is the column. A
    /// fresh lookup would then hide the whole content.
    /// </summary>
    Node IconBase => field ??= image.Node.Parent!;

    /// <param name="removePaddings">Lets the picture reach the popup's edges.</param>
    public void SetImage(ImageType type, bool removePaddings = false)
    {
        image.Sprite = spriteHolder.Get(type);
        image.NativeSize();
        if (!removePaddings) return;

        MoveToContent();
        contentLayoutGroup.Insets = default;
        // Lays the column out at once, now that its insets are gone and the picture is in it.
        Layout.Now(contentLayoutGroup.Box);
    }

    public void SetImageWithHideBg(ImageType type, bool removePaddings)
    {
        SetImage(type, removePaddings);
        if (Node.Get<Image>() is { } background) background.Enabled = false;
    }

    public void SetImage(ImageType type, Vector2 size, bool needIconBase)
    {
        SetImage(type);
        // Comes after the other overload, which has set the sprite's native size.
        image.Box.Grow = size;
        if (!needIconBase) MoveToContent();
    }

    void MoveToContent()
    {
        IconBase.Active = false;
        image.Node.SetParent(contentLayoutGroup.Node);
        // The first place in the column puts the picture above the other content.
        image.Node.Index = 0;
    }
}
