/*
 * Titles the popup with the day and spawns one LoginBonusGroupListItem for each entry, handing
 * every row the same tap callback.
 */
namespace Varnel.Ostrel.Events;

/// <summary>Lists what a cell's gift box holds.</summary>
[Screen(SubLayerType.LoginBonusGroupListLayer, LayerType.Back, LayerStyle.Popup)]
public sealed class LoginBonusGroupListLayer : AbstractSubLayer
{
    [FromTemplate] LoginBonusGroupListItem itemTemplate = null!;
    [FromTemplate] Label title = null!;
    [FromTemplate] Node itemRoot = null!;

    public void Setup(int day, IEnumerable<LoginBonusGroupItemInfo> itemList, Action<string> onSelectItem)
    {
        title.Text = $"{day}日目";
        // Clears the rows of an earlier Setup, so that lists don't pile up.
        itemRoot.RemoveChildren();
        foreach (var item in itemList) itemTemplate.Spawn(itemRoot).Setup(item.Master, item.Amount, onSelectItem);
    }
}
