/*
 * Shows the tag and item of a PhotoAttribute as they change, with a placeholder if both are
 * missing, and reports a press of its button.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>Shows what the album is searched by, and opens the search.</summary>
public sealed class AlbumSearchInput : Component
{
    [FromTemplate] Q7Button selectButton = null!;
    [FromTemplate] Node placeholder = null!;
    [FromTemplate] PhotoTagItem tagItem = null!;
    [FromTemplate] ItemCell itemCell = null!;

    public Observable<Unit> SearchObservable => selectButton.Clicked;

    /// <summary>Follows the attribute until the result is disposed.</summary>
    public IDisposable Setup(PhotoAttribute attribute) => attribute.Tag.CombineLatest(attribute.Item, (_, _) => attribute).Subscribe(Show);

    /// <summary>
    /// Runs for a change of either value and reads both again, so it redraws the whole state each
    /// time. With an item but no tag, only the cell shows.
    /// </summary>
    void Show(PhotoAttribute attribute)
    {
        var item = attribute.Item.Value;
        tagItem.UpdateTag(attribute.Tag.Value);
        itemCell.Node.Active = item != null;
        if (item != null) itemCell.Setup(item.Id, item.Category, ItemRarity.None, attributes: null);
        placeholder.Active = item == null && !attribute.HasTag;
    }
}
