/*
 * Displays one accessory row and reports the player's switching through Switched, without changing
 * any lock itself. UpdateData fills the row, and ShowLock then sets the toggle and icon from
 * outside.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>A worn accessory, its wearer and its lock.</summary>
public sealed class EquipLockItem : Component
{
    [FromTemplate] CommonItem commonItem = null!;
    [FromTemplate] Q7Toggle toggle = null!;
    [FromTemplate] Label itemName = null!;
    [FromTemplate] Node lockIcon = null!;
    [FromTemplate] Label pelorinName = null!;
    [FromTemplate] Q7RawImage pelorinThumb = null!;
    [FromTemplate] Node pelorin1Ribbon = null!;
    [FromTemplate] Node pelorin2Ribbon = null!;

    public Observable<bool> Switched => toggle.Changed;

    public void UpdateData(ClientItemMst itemMst, int pelorinIndex, string name, string thumbUrl)
    {
        commonItem.Setup(itemMst, onSelect: null, Size.X88);
        itemName.Text = itemMst.Name;
        pelorinName.Text = name;
        pelorinThumb.SetTextureAsync(thumbUrl, setNativeSize: false);
        // The index counts from 0, so avatar 0 gets the first ribbon, avatar 1 the second, and any
        // other neither.
        pelorin1Ribbon.Active = pelorinIndex == 0;
        pelorin2Ribbon.Active = pelorinIndex == 1;
    }

    public void ShowLock(bool isOn)
    {
        // Silent, so that showing a state doesn't come back through Switched as if the player had
        // chosen it.
        toggle.SetIsOnWithoutNotify(isOn);
        lockIcon.Active = isOn;
    }
}
