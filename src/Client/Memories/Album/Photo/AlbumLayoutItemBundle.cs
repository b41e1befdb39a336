/*
 * Fills in an avatar's name and picture and repeats the cell template for the items worn; the
 * cells share one callback, so a tap on an item goes straight to whoever called Setup.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An avatar and what it wears.</summary>
public sealed class AlbumLayoutItemBundle : Component
{
    [FromTemplate] Label labelName = null!;
    [FromTemplate] Q7RawImage sprIcon = null!;
    [FromTemplate] ItemCell cellTemplate = null!;

    public void Setup(AvorinInfo avorin, IEnumerable<ClientItemMst> items, Action<string> onSelectItem)
    {
        labelName.Text = avorin.Name;
        sprIcon.SetTextureAsync(avorin.ThumbUrl, setNativeSize: false);
        foreach (var (cell, item) in cellTemplate.Repeat(items))
            cell.Setup(item.Id, item.Category, item.Rarity, item.Attributes, onSelect: onSelectItem);
    }
}
