namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

// The outfit book, which the player's outfit model holds.
public sealed partial class DressupSceneModel
{
    static readonly string[] DefaultGroupNames = ["グループA", "グループB", "グループC", "グループD", "グループE"];

    /// <summary>The members of the group that is being edited, its last one first.</summary>
    ItemSelectionService selection = selectionService;
    (DetailCategory Group, List<DisplayCoordItem>? Items) editList;

    /// <summary>Whether lists made from now on show their delete buttons.</summary>
    public bool CoordDeleteMode { get; private set; }

    public void ToggleCoordDeleteMode() => CoordDeleteMode = !CoordDeleteMode;

    public void ExitForcelyCoordDeleteMode() => CoordDeleteMode = false;

    /// <summary>True when the book is full. Its limit is unknown if it couldn't be loaded; then the server decides.</summary>
    public bool IsSaveCoord() => Fashion.CoordSaveLimit > 0 && Fashion.CoordSaveCount.CurrentValue >= Fashion.CoordSaveLimit;

    public CoordinateInfo? FindCoordinate(string id) => Fashion.CoordSaveList.FirstOrDefault(saved => saved.CoordId == id);

    /// <summary>After a deletion groups still name the deleted outfit, until the book is loaded again. It is left out.</summary>
    public List<DisplayCoordItem> GetCoordItem(DetailCategory detailCategory)
    {
        var outfits = detailCategory.IsCoordGroup()
            ? (FindGroup(detailCategory)?.CoordIdList ?? []).Select(FindCoordinate).OfType<CoordinateInfo>()
            : Fashion.CoordSaveList;
        return [.. outfits.Select(saved => new DisplayCoordItem(saved.CoordId, saved.ThumbUrl, CoordDeleteMode))];
    }

    public List<DisplayItem> GetCoordSaveDisplayList() =>
    [
        .. Fashion.CoordSaveList.Select(saved => new DisplayItem(saved.CoordId, characterCreateMode: false)
        {
            isCoordItem = true,
            isDeleteMode = CoordDeleteMode,
            coordinate = saved.Coordinate,
            coordThumbUrl = saved.ThumbUrl,
        }),
    ];

    public string GetDefaultGroupName(DetailCategory detailCategory) =>
        DefaultGroupNames.ElementAtOrDefault(detailCategory.ToCoordGroupIndex()) ?? "";

    public string GetGroupName(DetailCategory detailCategory) =>
        FindGroup(detailCategory) is { Name: not "" and var name } ? name : GetDefaultGroupName(detailCategory);

    public bool IsChangeGroupName(DetailCategory detailCategory, string editedName) => editedName != GetGroupName(detailCategory);

    public async Task<bool> SaveCoordGroupName(string groupName, DetailCategory category) =>
        category.IsCoordGroup() && await Fashion.SaveCoordinateGroupNameAsync(category.ToCoordGroupIndex(), groupName);

    public void InitCoordSelectionData(DetailCategory detailCategory)
    {
        if (!detailCategory.IsCoordGroup()) return;

        var members = GetCoordItem(detailCategory).Select(item => new SelectItemData(item.coordId));
        selection.ResetSelectionList();
        selection = new(selection.MaxSelectItemCount, defaultItems: members.Reverse());
    }

    public void UpdateCoordGroupData(string coordId) => selection.ToggleSelectItem(coordId);

    public bool IsChangeSelect() => selection.IsChangedSelection(isCompareOrder: true);

    public List<DisplayCoordItem> GetCoordItemForEdit(DetailCategory detailCategory, bool needUpdateOrder)
    {
        if (needUpdateOrder || editList.Group != detailCategory || editList.Items == null)
        {
            var membersFirst = GetCoordItem(DetailCategory.CoordAll).OrderBy(item => !selection.IsSelectedItem(item.coordId));
            editList = (detailCategory, [.. membersFirst]);
        }

        return editList.Items!.ConvertAll(
            item => item with { deleteMode = false, selectMode = true, isSelected = selection.IsSelectedItem(item.coordId) });
    }

    public async Task<bool> SaveCoordGroupList(DetailCategory category)
    {
        List<string> members = [.. selection.SelectItems.Select(item => item.ItemId).Reverse()];
        return category.IsCoordGroup() && await Fashion.SaveCoordinateGroupAsync(category.ToCoordGroupIndex(), members);
    }

    public Task LoadCoordListAsync() => Fashion.LoadCoordListAsync(isReload: false);

    /// <inheritdoc cref="IUserFashionModel.SaveCoordinateAsync"/>
    public Task<CoordinateSlotReply?> SaveCoordinateAsync(Coordinate coordinate, string saveUrl, bool fully) =>
        Fashion.SaveCoordinateAsync(coordinate, saveUrl, fully);

    /// <inheritdoc cref="IUserFashionModel.SaveBivarCoordinateAsync"/>
    public Task<CoordinateSlotReply?> SaveBivarCoordinateAsync(IReadOnlyList<(Coordinate, string ThumbnailUrl)> coordinates, bool fully) =>
        Fashion.SaveBivarCoordinateAsync(coordinates, fully);

    public Task<bool> DeleteCoordinateAsync(string coordId) => Fashion.DeleteCoordinateAsync(coordId);

    /// <summary>Whether an item of the saved outfit, or its perfume, lies in the cloak.</summary>
    public bool IsInCloak(CoordinateInfo info) => CloakedIds(info).Count > 0;

    /// <summary>Takes those items out of the cloak, without waiting for the server.</summary>
    public void RemoveCloakItemInCoord(CoordinateInfo coord) => TakeOutOfCloakAsync(CloakedIds(coord)).Forget();

    /// <summary>Hair lies in the cloak as its set.</summary>
    List<string> CloakedIds(CoordinateInfo info) =>
    [
        .. info.Coordinate.Wearing.ToIds().Append(info.Coordinate.PerfumeId).Select(id => ItemMaster.SetItemGetOrDefault(id)?.Id ?? id)
            .Intersect(userModel.OwnItem.CloakItems.Select(item => item.Id)),
    ];

    CoordinationGroupInfo? FindGroup(DetailCategory category) =>
        Fashion.CoordGroupList.FirstOrDefault(group => group.Index == category.ToCoordGroupIndex());
}
