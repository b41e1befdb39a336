/*
 * Shows the picks in a fixed set of rows and passes the button's tap to the callback given to
 * Setup. The tap doesn't close the popup: VipScene does so when the gift is granted, so after a
 * failure the picks can be sent again from here.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.VipMonth;

/// <summary>Lists the picks before they are sent.</summary>
[Screen(SubLayerType.VipPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class VipPopupLayer : AbstractSubLayer
{
    [FromTemplate] CommonItem itemTemplate = null!;
    [FromTemplate] Node[] items = [];
    [FromTemplate] Q7Button btnCorrect = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;

    Action? onCorrect;

    public void Setup(IReadOnlyList<VipMonthItemInfo> picks, Func<string, ClientItemMst?> getMaster, Action onCorrect)
    {
        this.onCorrect = onCorrect;
        foreach (var row in items) row.Active = false;
        // Zip ends with the shorter list. A pick without master data leaves its own row hidden,
        // and the next ones don't move up.
        foreach (var (row, pick) in items.Zip(picks))
        {
            if (getMaster(pick.Reward.ItemId) is not { } master) continue;

            row.Active = true;
            var icon = itemTemplate.Spawn(row.Find("icon_parent")!);
            icon.Setup(master, onSelect: null, Size.X136);
            icon.SetOptions(ItemShow.Background);
            itemTypeIcons.Show(row.Find("type/icon")!.Get<Image>()!, master.Type);
            row.Find("item_name")!.Get<Label>()!.Text = master.Name;
            row.Find("item_num")!.Get<Label>()!.Text = $"{pick.Reward.Qty}個";
        }
    }

    protected override Task OnOpen()
    {
        // The field is read at the tap, so Setup may come after the opening; a tap before it does
        // nothing.
        btnCorrect.Clicked.Subscribe(_ => onCorrect?.Invoke()).AddTo(this);
        return base.OnOpen();
    }
}
