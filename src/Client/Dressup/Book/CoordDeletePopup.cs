/*
 * Shows a picture and two buttons that both close the popup; yes also runs the callback from
 * Setup, so the deletion itself is up to the caller.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>Asks before a saved outfit or room is deleted, and shows its picture.</summary>
[Screen(SubLayerType.DressupCoordDeleteConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class CoordDeletePopup : AbstractSubLayer
{
    [FromTemplate] Q7Button yesButton = null!, noButton = null!;
    [FromTemplate] Q7RawImage thumb = null!;

    Action? onSelect;

    public void Setup(string thumbUrl, bool setNativeSize, Action? onSelect)
    {
        this.onSelect = onSelect;
        thumb.SetTextureAsync(thumbUrl, setNativeSize);
    }

    protected override void OnCreate()
    {
        // Subscribed before the closing below, so the callback runs while the popup is still open.
        yesButton.Clicked.Subscribe(_ => onSelect?.Invoke()).AddTo(this);
        yesButton.Clicked.Merge(noButton.Clicked).Subscribe(_ => Close()).AddTo(this);
    }
}
