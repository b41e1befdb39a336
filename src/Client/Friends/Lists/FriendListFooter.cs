/*
 * Shows the tabs of the family that the current list belongs to, and remembers the marked type for
 * the page above.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Inventory;

/// <summary>The tabs of the lists that belong together. A list that stands alone has none.</summary>
public sealed class FriendListFooter : TabRow<FriendListType>
{
    /// <summary>
    /// A type may stand in one family only, as the first match is taken. Tree and Inviter are in
    /// none, so the row is hidden for them.
    /// </summary>
    static readonly FriendListType[][] Families =
    [
        [FriendListType.Friend, FriendListType.Applying, FriendListType.Accepting],
        [FriendListType.Search, FriendListType.ProfileSearch],
        [FriendListType.Blocking, FriendListType.LockDown],
        [FriendListType.SendVozi, FriendListType.ReciveVozi],
        [FriendListType.FriendTagFilter, FriendListType.FriendTagAll],
        [FriendListType.CompleteInvite, FriendListType.Inviting],
    ];

    FriendListType? marked;

    /// <summary>
    /// Setup compares with the field and not with this fallback, so a first Setup with Friend still
    /// arranges the tabs.
    /// </summary>
    public FriendListType CurrentType => marked ?? FriendListType.Friend;

    public void Setup(FriendListType type)
    {
        if (type == marked) return;
        marked = type;
        var family = Array.Find(Families, types => types.Contains(type));
        Node.Active = family != null;
        if (family == null) return;
        foreach (var tab in Toggles) tab.Toggle.Node.Active = family.Contains(tab.Category);
        Mark(type);
    }

    /// <summary>
    /// Records a tap at once, before its rows are loaded. The Setup that follows then returns
    /// early, as the family on show is already right.
    /// </summary>
    protected override void OnCreate() => Chosen.Subscribe(type => marked = type).AddTo(this);
}
