/*
 * Maps the saved sets and groups in Pot to the shapes that the base model reads, and finds which
 * items of a set lie in the cloak.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;

// The book of saved room sets.
public sealed partial class PotLayoutSceneModel
{
    /// <summary>
    /// The items are built anew at each enumeration, so they carry no delete mark or tick from an
    /// earlier one.
    /// </summary>
    protected override IEnumerable<DisplayCoordItem> SavedCoords =>
        Pot.CoordSaveList.Select(saved => new DisplayCoordItem(saved.CoordId, saved.ThumbUrl));

    protected override IEnumerable<(int Index, string Name, IReadOnlyList<string> Members)> CoordGroups =>
        Pot.CoordGroupList.Select(group => (group.Index, group.Name, (IReadOnlyList<string>)group.CoordIdList));

    /// <summary>
    /// Null when the id is no longer in the book; callers have to expect that.
    /// </summary>
    public PotCoordinateInfo? FindCoordinate(string id) => Pot.CoordSaveList.FirstOrDefault(saved => saved.CoordId == id);

    public Task<bool> SaveCoordinateAsync(IEnumerable<PotEquipItem> layout, string saveUrl, Action<GrpcClientException> onError) =>
        Pot.SaveCoordinateAsync(layout, saveUrl, onError);

    public bool IsInCloak(PotCoordinateInfo coord) => CloakedIds(coord).Count > 0;

    /// <summary>
    /// Looks the cloaked items up again, so it needs no earlier call to IsInCloak.
    /// </summary>
    public Task RemoveCloakItemInCoord(PotCoordinateInfo coord) => TakeOutOfCloakAsync(CloakedIds(coord));

    List<string> CloakedIds(PotCoordinateInfo coord) => CloakedAmong(coord.Coordinate.Select(item => item.ItemId));
}
