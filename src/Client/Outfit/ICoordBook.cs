namespace Varnel.Ostrel.Outfit;

/// <summary>What the player's books of saved outfits and of saved rooms have in common.</summary>
public interface ICoordBook
{
    /// <summary>0 until the book has been loaded.</summary>
    int CoordSaveLimit { get; }

    ReadOnlyReactiveProperty<int> CoordSaveCount { get; }

    Task LoadCoordListAsync(bool isReload);
    Task<bool> DeleteCoordinateAsync(string coordId);
    Task<bool> SaveCoordinateGroupAsync(int index, IReadOnlyList<string> coordIds);
    Task<bool> SaveCoordinateGroupNameAsync(int index, string groupName);
}
