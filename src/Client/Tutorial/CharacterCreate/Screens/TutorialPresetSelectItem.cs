/*
 * Reports a click with its index and shows whether it is the chosen card. The click alone marks
 * nothing: the layer passes the chosen index to Selected on all its cards, and each compares it
 * with its own.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Proto.Master;

/// <summary>A card to choose. Each template has only the parts that its kind shows.</summary>
public sealed class TutorialPresetSelectItem : Component
{
    const float PopScale = 1.06f;
    const double PopTime = 0.25;

    [FromTemplate] Q7RawImage? rawImage;
    [FromTemplate] Q7Image? image;
    [FromTemplate] Label? label;
    [FromTemplate] Node selectedImage = null!;

    /// <summary>
    /// Stays -1 until Setup, so that no real index matches.
    /// </summary>
    public int Index { get; private set; } = -1;
    public Vector2 Size => ((Box)Node).Rect.Size;

    public void Setup(int index, Action<int> onSelected)
    {
        Index = index;
        Node.Get<Q7Button>()!.Clicked.Subscribe(_ => onSelected(index)).AddTo(this);
    }

    public void Selected(int index)
    {
        selectedImage.Active = index == Index;
        if (index != Index) return;

        // Stops a pop still running, so that a second click starts again from 1.06.
        Tween.Kill(Node);
        Node.Scale = new(PopScale, PopScale, 1);
        Node.TweenScale(Vector3.One, PopTime).Ease(Ease.OutCubic);
    }

    public void UpdateTexture(string imageUrl) => rawImage!.SetTextureAsync(imageUrl, setNativeSize: false);

    /// <param name="picture">A texture, or the target of a camera.</param>
    public void UpdateTexture(Thing picture)
    {
        rawImage!.Source = picture;
        rawImage.Node.Active = true;
    }

    /// <summary>
    /// Only for templates with an image and a label.
    /// </summary>
    public void UpdateItem(ClientItemMst item, IconType iconType, IconSize iconSize)
    {
        image!.SetItemThumbnailAsync(iconType, iconSize, item.Id, setNativeSize: false, variant: "");
        label!.Text = item.Name;
    }
}
