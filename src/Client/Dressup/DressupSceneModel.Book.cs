/*
 * Gives the dress-up scene its view of the saved outfits, reading the lists of Fashion and passing
 * saves on to it. The question whether an outfit has items in the cloak and their removal both go
 * through CloakedIds, which replaces a part by its set where there is one, so the two agree on
 * what is meant.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

// The outfit book.
public sealed partial class DressupSceneModel
{
    /// <summary>
    /// Evaluated at each enumeration, so a pass after a save sees the new list.
    /// </summary>
    protected override IEnumerable<DisplayCoordItem> SavedCoords =>
        Fashion.CoordSaveList.Select(saved => new DisplayCoordItem(saved.CoordId, saved.ThumbUrl));

    /// <summary>
    /// The cast gives the tuple the declared element type, without copying the ids.
    /// </summary>
    protected override IEnumerable<(int Index, string Name, IReadOnlyList<string> Members)> CoordGroups =>
        Fashion.CoordGroupList.Select(group => (group.Index, group.Name, (IReadOnlyList<string>)group.CoordIdList));

    /// <summary>
    /// Null if no saved outfit has this id.
    /// </summary>
    public CoordinateInfo? FindCoordinate(string id) => Fashion.CoordSaveList.FirstOrDefault(saved => saved.CoordId == id);

    /// <summary>
    /// The delete mode is written into each cell as it is now, so the list must be built again
    /// after CoordDeleteMode changes.
    /// </summary>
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

    /// <inheritdoc cref="IUserFashionModel.SaveCoordinateAsync"/>
    public Task<CoordinateSlotReply?> SaveCoordinateAsync(Coordinate coordinate, string saveUrl, bool fully) =>
        Fashion.SaveCoordinateAsync(coordinate, saveUrl, fully);

    /// <inheritdoc cref="IUserFashionModel.SaveBivarCoordinateAsync"/>
    public Task<CoordinateSlotReply?> SaveBivarCoordinateAsync(IReadOnlyList<(Coordinate, string ThumbnailUrl)> coordinates, bool fully) =>
        Fashion.SaveBivarCoordinateAsync(coordinates, fully);

    /// <summary>Whether an item of the saved outfit, or its perfume, lies in the cloak.</summary>
    public bool IsInCloak(CoordinateInfo info) => CloakedIds(info).Count > 0;

    /// <summary>Takes those items out of the cloak.</summary>
    public Task RemoveCloakItemInCoord(CoordinateInfo coord) => TakeOutOfCloakAsync(CloakedIds(coord));

    /// <summary>Hair lies in the cloak as its set.</summary>
    List<string> CloakedIds(CoordinateInfo info) => CloakedAmong(
        info.Coordinate.Wearing.ToIds().Append(info.Coordinate.PerfumeId).Select(id => ItemMaster.SetItemGetOrDefault(id)?.Id ?? id));
}
