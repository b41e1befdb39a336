/*
 * Fills one row of the helpers' list by index, asking getData for the entry and hiding the row
 * when there is none. The default callbacks let a row be updated even before Initialize; it then
 * just hides.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>A player who has watered or harvested the own tree.</summary>
public sealed class PotZoridoResultListItem : Component, IListItem
{
    [FromTemplate] UserInfoItem userInfo = null!;
    [FromTemplate] Image treeActionIcon = null!;
    [FromTemplate] TreeActionSpriteHolder treeActionSpriteHolder = null!;

    Func<int, TreeActionInfo?> getData = static _ => null;
    Action<int> onSelect = static _ => { };

    public void Initialize(Func<int, TreeActionInfo?> getData, Action<int> onSelect)
    {
        this.getData = getData;
        this.onSelect = onSelect;
    }

    public bool UpdateData(int index)
    {
        var action = getData(index);
        Node.Active = action != null;
        if (action == null) return false;

        // A tap reports the index of this update. When an entry is dropped, the rows behind it
        // need UpdateData again, as what was at 3 is now at 2.
        userInfo.Setup(action.UserInfo, () => onSelect(index));
        treeActionIcon.Sprite = treeActionSpriteHolder.Get(action.TreeActionType);
        return true;
    }
}
