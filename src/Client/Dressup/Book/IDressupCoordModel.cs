namespace Varnel.Ostrel.Dressup;

/// <summary>The book of saved outfits, or of saved rooms, as its screens see it: the list of them all, and the five groups.</summary>
public interface IDressupCoordModel
{
    /// <summary>The whole book, or a group's members in the group's order.</summary>
    List<DisplayCoordItem> GetCoordItem(CoordGroupCategory group);

    /// <summary>Empty for the whole book.</summary>
    string GetDefaultGroupName(CoordGroupCategory group);

    /// <summary>A group that the player hasn't named yet goes by its default name.</summary>
    string GetGroupName(CoordGroupCategory group);

    bool IsChangeGroupName(CoordGroupCategory group, string editedName);
    Task<bool> SaveCoordGroupName(string groupName, CoordGroupCategory group);

    /// <summary>Begins to edit a group's members.</summary>
    void InitCoordSelectionData(CoordGroupCategory group);

    /// <summary>The whole book, marked by the running edit. The members that it began with come first.</summary>
    List<DisplayCoordItem> GetCoordItemForEdit();

    /// <summary>Takes an entry into the edited group, or out of it.</summary>
    void UpdateCoordGroupData(string coordId);

    bool IsChangeSelect();

    /// <summary>Saves the edit. What was added last comes first.</summary>
    Task<bool> SaveCoordGroupList();

    void ToggleCoordDeleteMode();
}
