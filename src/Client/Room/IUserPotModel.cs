namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>The player's room, one item for each filled slot, and the book of saved rooms.</summary>
public interface IUserPotModel : IUserPotEquip, ICoordBook
{
    /// <summary>The room to show: the saved one, or what a debug build tries out.</summary>
    IReadOnlyList<PotEquipItem> GetLayouts();

    IReadOnlyList<PotEquipItem> GetOriginLayouts();

    /// <summary>Saves a new player's first room.</summary>
    Task<bool> UpdateLayoutAsyncForTutorial(PotEquipItemInfo layouts);

    /// <summary>Saves the room once somebody subscribes. A debug room stays on this device.</summary>
    Observable<Unit> UpdateLayoutObservable(PotEquipItemInfo layouts, bool debug);

    IReadOnlyList<PotCoordinateInfo> CoordSaveList { get; }
    IReadOnlyList<PotCoordinateGroupInfo> CoordGroupList { get; }

    /// <summary>Saves a room in the book. With an error callback no popup tells of a failure.</summary>
    Task<bool> SaveCoordinateAsync(IEnumerable<PotEquipItem> layouts, string saveUrl, Action<GrpcClientException>? onError);
}
