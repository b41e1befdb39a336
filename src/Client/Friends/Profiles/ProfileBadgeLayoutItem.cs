/*
 * Shows one badge, frames it while it is selected and reports taps on it. Initialize must come
 * first, since UpdateData reads the list and selection it stores.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A badge to pick.</summary>
public sealed class ProfileBadgeLayoutItem : Component, IListItem
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Q7Image thumbnail = null!;
    [FromTemplate] Node selectFrame = null!;

    IReadOnlyList<ClientItemMst> badges = [];
    ReadOnlyReactiveProperty<string> selected = null!;
    ClientItemMst? badge;

    public void Initialize(IReadOnlyList<ClientItemMst> badges, ReadOnlyReactiveProperty<string> selected, Action<ClientItemMst> onSelect)
    {
        this.badges = badges;
        this.selected = selected;
        // The badge is looked up when the selection changes, so the frame follows whichever one
        // the cell shows by then.
        selected.Subscribe(id => selectFrame.Active = id == badge?.Id).AddTo(this);
        button.Clicked.Subscribe(_ => onSelect(badge!)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        badge = badges[index];
        thumbnail.ShowSmall(badge.Id, ItemCategory.Badge);
        // A new badge in the cell doesn't make the selection emit, so the frame is set here too.
        selectFrame.Active = badge.Id == selected.CurrentValue;
        return true;
    }
}
