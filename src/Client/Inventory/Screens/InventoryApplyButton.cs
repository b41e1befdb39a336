namespace Varnel.Ostrel.Inventory;

/// <summary>Applies a selection, and tells how many items it holds of how many it may.</summary>
public sealed class InventoryApplyButton : Q7Button
{
    [FromTemplate] Label selectingCountText = null!;

    public void UpdateApplyButton(bool isInteractive, int count, int maxCount)
    {
        Interactable = isInteractive;
        selectingCountText.Text = $"{count}/{maxCount}";
    }
}
