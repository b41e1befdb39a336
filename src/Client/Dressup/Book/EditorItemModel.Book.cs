namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;
using static CoordGroupCategory;

// The book of saved outfits or rooms, which the player's model holds, and its groups.
public abstract partial class EditorItemModel<T>
{
    /// <summary>The members of the group that is being edited, its last one first.</summary>
    readonly ItemSelectionService selection = new(book.CoordSaveLimit);

    CoordGroupCategory editedGroup;

    /// <summary>The whole book in the order in which this edit shows it.</summary>
    List<DisplayCoordItem> editList = [];

    /// <summary>Lists made from now on show their delete marks.</summary>
    public bool CoordDeleteMode { get; private set; }

    protected abstract IEnumerable<DisplayCoordItem> SavedCoords { get; }
    protected abstract IEnumerable<(int Index, string Name, IReadOnlyList<string> Members)> CoordGroups { get; }

    /// <summary>The group's letter; empty for the whole book.</summary>
    public static string GetGroupSymbol(CoordGroupCategory group) => group == CoordGroup_All ? "" : group.ToString()[^1..];

    public void ToggleCoordDeleteMode() => CoordDeleteMode = !CoordDeleteMode;

    public void ExitForcelyCoordDeleteMode() => CoordDeleteMode = false;

    /// <summary>If false, what the player has saved is unknown, and must not look like nothing.</summary>
    public bool IsBookLoaded => book.IsBookCurrent;

    /// <summary>True when the book is full. If it couldn't be loaded, the server decides.</summary>
    public bool IsSaveCoord() => IsBookLoaded && book.CoordSaveCount.CurrentValue >= book.CoordSaveLimit;

    /// <summary>After a deletion groups still name the deleted entry, until the book is loaded again. It is left out.</summary>
    public List<DisplayCoordItem> GetCoordItem(CoordGroupCategory group)
    {
        var entries = SavedCoords.Select(entry => entry with { deleteMode = CoordDeleteMode }).ToList();
        if (group == CoordGroup_All) return entries;

        return [.. (Find(group).Members ?? []).Select(id => entries.Find(entry => entry.coordId == id)).OfType<DisplayCoordItem>()];
    }

    public string GetDefaultGroupName(CoordGroupCategory group) => group == CoordGroup_All ? "" : $"グループ{GetGroupSymbol(group)}";

    public string GetGroupName(CoordGroupCategory group) => Find(group).Name is { Length: > 0 } name ? name : GetDefaultGroupName(group);

    public bool IsChangeGroupName(CoordGroupCategory group, string editedName) => editedName != GetGroupName(group);

    public Task<bool> SaveCoordGroupName(string groupName, CoordGroupCategory group) =>
        book.SaveCoordinateGroupNameAsync(IndexOf(group), groupName);

    public void InitCoordSelectionData(CoordGroupCategory group)
    {
        editedGroup = group;
        selection.SetSelectionList([.. GetCoordItem(group).Select(item => item.coordId).Reverse()]);
        editList = [.. SavedCoords.OrderBy(item => !selection.IsSelectedItem(item.coordId))];
    }

    public List<DisplayCoordItem> GetCoordItemForEdit() =>
        editList.ConvertAll(item => item with { selectMode = true, isSelected = selection.IsSelectedItem(item.coordId) });

    public void UpdateCoordGroupData(string coordId) => selection.ToggleSelectItem(coordId);

    public bool IsChangeSelect() => selection.IsChangedSelection(isCompareOrder: true);

    public Task<bool> SaveCoordGroupList() =>
        book.SaveCoordinateGroupAsync(IndexOf(editedGroup), [.. selection.SelectItems.Select(item => item.ItemId).Reverse()]);

    public Task LoadCoordListAsync() => book.LoadCoordListAsync(isReload: false);

    public Task<bool> DeleteCoordinateAsync(string coordId) => book.DeleteCoordinateAsync(coordId);

    /// <summary>Those of a saved outfit's or room's items that lie in the cloak.</summary>
    protected List<string> CloakedAmong(IEnumerable<string> itemIds) =>
        [.. itemIds.Intersect(userModel.OwnItem.CloakItems.Select(item => item.Id))];

    static int IndexOf(CoordGroupCategory group) => (int)group - 1;

    (int Index, string? Name, IReadOnlyList<string>? Members) Find(CoordGroupCategory group) =>
        CoordGroups.FirstOrDefault(held => held.Index == IndexOf(group));
}
