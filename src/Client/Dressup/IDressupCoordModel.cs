namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;

/// <summary>The outfit book as its screens see it: the list of all saved outfits, and the five groups.</summary>
public interface IDressupCoordModel
{
    /// <summary>The whole book, or a group's members in the group's order.</summary>
    List<DisplayCoordItem> GetCoordItem(DetailCategory detailCategory);

    /// <summary>The whole book, marked by the running edit of a group.</summary>
    /// <param name="needUpdateOrder">Moves the members to the front; without it the cells stay where they were.</param>
    List<DisplayCoordItem> GetCoordItemForEdit(DetailCategory detailCategory, bool needUpdateOrder);

    string GetDefaultGroupName(DetailCategory detailCategory);
    string GetGroupName(DetailCategory detailCategory);

    /// <summary>Begins to edit a group's members.</summary>
    void InitCoordSelectionData(DetailCategory detailCategory);

    /// <summary>Takes an outfit into the edited group, or out of it.</summary>
    void UpdateCoordGroupData(string coordId);

    Task<bool> SaveCoordGroupName(string groupName, DetailCategory category);

    /// <summary>Saves the edit. What was added last comes first.</summary>
    Task<bool> SaveCoordGroupList(DetailCategory category);

    void ToggleCoordDeleteMode();
    bool IsChangeGroupName(DetailCategory detailCategory, string editedName);
    bool IsChangeSelect();
    float GetScrollPositionY((MainCategory Main, DetailCategory Detail) category);
}
