/*
 * Draws one place in the fruit choice of SharingLayer, which calls Show on its slots at each
 * selection and ties Clicked to the slot's position, since the slot itself doesn't know it.
 */
namespace Varnel.Ostrel.Home;

/// <summary>One fruit of the choice.</summary>
public sealed class SharingFruitSlot : Component
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7Image fruit = null!;
    [FromTemplate] Q7Image badge = null!;
    [FromTemplate] Label count = null!;
    [FromTemplate] Label number = null!;
    [FromTemplate] Node selectedFrame = null!;

    public Observable<Unit> Clicked => button.Clicked;

    /// <summary>Without a fruit the slot is hidden.</summary>
    public void Show(SharingLayerData? data, bool isSelected)
    {
        Node.Active = data != null;
        if (data == null) return;

        fruit.SetItemThumbnailExAsync(IconSize.S, data.Item.Id, setNativeSize: false);
        badge.Node.Active = data.BadgeId != "";
        badge.SetItemThumbnailExAsync(IconSize.S, data.BadgeId, setNativeSize: false);
        count.Text = $"x{data.Qty}";
        // Padded to three digits: tree 7 becomes No.007, and the 0 of a fruit without a tree
        // becomes No.000.
        number.Text = $"No.{data.Number:000}";
        selectedFrame.Active = isSelected;
    }
}
