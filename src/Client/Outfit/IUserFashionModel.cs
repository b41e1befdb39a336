namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Proto;

/// <summary>The two avatars' outfits and the book of saved ones.</summary>
public interface IUserFashionModel : IUserFashionCood, ICoordBook
{
    /// <summary>What the avatars wear for the server.</summary>
    IReadOnlyList<Coordinate> OriginCoordinates { get; }

    /// <summary>Copies of both outfits without accessories of the given types.</summary>
    Coordinate[] GetCoordinatesExcludeType(params ItemType[] types);

    /// <summary>For presentations: without what is held, or worn on body and back.</summary>
    Coordinate[] GetCoordinatesEmptyHanded() =>
        GetCoordinatesExcludeType(ItemType.AccessoryBack, ItemType.AccessoryBody, ItemType.AccessoryRight, ItemType.AccessoryLeft);

    /// <summary>Dresses both avatars once somebody subscribes. Debug outfits stay on this device.</summary>
    Observable<Unit> UpdateCoordinateRequestAsync(CoordinateParameter request, bool debug);

    /// <summary>Dresses new avatars.</summary>
    Observable<Unit> UpdateCoordinateRequestAsyncForTutorial(CoordinateParameter request);

    IReadOnlyList<CoordinateInfo> CoordSaveList { get; }
    IReadOnlyList<CoordinationGroupInfo> CoordGroupList { get; }

    /// <summary>Null when the server didn't take it.</summary>
    Task<CoordinateSlotReply?> SaveCoordinateAsync(Coordinate coordinate, string saveUrl, bool fully);

    /// <summary>Saves both avatars' outfits, each with the address of its picture.</summary>
    Task<CoordinateSlotReply?> SaveBivarCoordinateAsync(
        IReadOnlyList<(Coordinate Coordinate, string ThumbnailUrl)> coordinates, bool fully);
}
