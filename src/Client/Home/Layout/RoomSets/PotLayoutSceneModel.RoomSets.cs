namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using static CoordGroupCategory;

// The saved room sets and their groups, which the player's room model holds.
public sealed partial class PotLayoutSceneModel
{
    static readonly string[] groupSymbols = ["", "A", "B", "C", "D", "E"];

    /// <summary>The members of the group that is being edited, its last one first.</summary>
    ItemSelectionService selection = selectionService;

    (CoordGroupCategory Group, List<CoordDisplayItem>? Items) editList;

    /// <summary>Lists made from now on show their delete marks.</summary>
    public bool CoordDeleteMode { get; set; }

    public static string GetGroupSymbol(CoordGroupCategory group) => groupSymbols[(int)group];

    public static string GetDefaultGroupName(CoordGroupCategory group) => group == CoordGroup_All ? "" : $"グループ{GetGroupSymbol(group)}";

    /// <summary>A group that the player hasn't named yet goes by its default name.</summary>
    public string GetCoordGroupName(CoordGroupCategory group) => FindGroup(group)?.Name switch
    {
        null => "",
        "" => GetDefaultGroupName(group),
        var name => name,
    };

    public bool IsChangeGroupName(CoordGroupCategory group, string edited) => edited != GetCoordGroupName(group);

    public async Task<bool> SaveCoordGroupName(string groupName, CoordGroupCategory group) =>
        group != CoordGroup_All && await Pot.SaveCoordinateGroupNameAsync(IndexOf(group), groupName);

    public PotCoordinateInfo? FindCoordinate(string id) => Pot.CoordSaveList.FirstOrDefault(saved => saved.CoordId == id);

    public List<CoordDisplayItem> GetCoordDisplayItems(CoordGroupCategory group)
    {
        var sets = group == CoordGroup_All ? Pot.CoordSaveList : (FindGroup(group)?.CoordIdList ?? []).Select(FindCoordinate);
        return [.. sets.Select(saved => saved is null ? new CoordDisplayItem() : new(saved.CoordId, saved.ThumbUrl, CoordDeleteMode))];
    }

    /// <summary>Begins to edit a group. Members that no longer exist drop out.</summary>
    public void InitCoordSelectionData(CoordGroupCategory group)
    {
        var members = GetCoordDisplayItems(group).Where(item => item.CoordId != "").Select(item => new SelectItemData(item.CoordId));
        selection.ResetSelectionList();
        selection = new(selection.MaxSelectItemCount, defaultItems: members.Reverse());
    }

    /// <summary>Adds a set to the edited group, or takes it out.</summary>
    public void UpdateCoordGroupData(string coordId) => selection.ToggleSelectItem(coordId);

    public bool IsChangeSelect() => selection.IsChangedSelection(isCompareOrder: true);

    /// <param name="needUpdateOrder">Puts the members first. Otherwise every set stays where it was.</param>
    public List<CoordDisplayItem> GetCoordItemForEdit(CoordGroupCategory group, bool needUpdateOrder)
    {
        if (needUpdateOrder || editList.Group != group || editList.Items is null)
            editList = (group, [.. GetCoordDisplayItems(CoordGroup_All).OrderBy(item => !selection.IsSelectedItem(item.CoordId))]);

        return editList.Items!.ConvertAll(item => item with { DeleteMode = false, IsSelected = selection.IsSelectedItem(item.CoordId) });
    }

    /// <summary>What was added last comes first.</summary>
    public async Task<bool> SaveCoordGroupList(CoordGroupCategory group) => group != CoordGroup_All
        && await Pot.SaveCoordinateGroupAsync(IndexOf(group), [.. selection.SelectItems.Select(item => item.ItemId).Reverse()]);

    public Task LoadCoordListAsync() => Pot.LoadCoordListAsync(isReload: false);

    public Task<bool> SaveCoordinateAsync(IEnumerable<PotEquipItem> layout, string saveUrl, Action<GrpcClientException> onError) =>
        Pot.SaveCoordinateAsync(layout, saveUrl, onError);

    public Task<bool> DeleteCoordinateAsync(string coordId) => Pot.DeleteCoordinateAsync(coordId);

    public bool IsInCloak(PotCoordinateInfo coord) => CloakedIds(coord).Count > 0;

    public Task RemoveCloakItemInCoord(PotCoordinateInfo coord) => TakeOutOfCloakAsync(CloakedIds(coord));

    List<string> CloakedIds(PotCoordinateInfo coord) =>
        [.. coord.Coordinate.Select(item => item.ItemId).Intersect(userModel.OwnItem.CloakItems.Select(item => item.Id))];

    PotCoordinateGroupInfo? FindGroup(CoordGroupCategory group) => Pot.CoordGroupList.FirstOrDefault(held => held.Index == IndexOf(group));

    static int IndexOf(CoordGroupCategory group) => (int)group - 1;
}
