namespace Varnel.Ostrel.Outfit;

/// <summary>What the player's books of saved outfits and of saved rooms have in common.</summary>
public interface ICoordBook
{
    /// <summary>False until the book has been loaded, and again while a change may have arrived whose reply was lost.</summary>
    bool IsBookCurrent { get; }

    int CoordSaveLimit { get; }

    ReadOnlyReactiveProperty<int> CoordSaveCount { get; }

    Task LoadCoordListAsync(bool isReload);
    Task<bool> DeleteCoordinateAsync(string coordId);
    Task<bool> SaveCoordinateGroupAsync(int index, IReadOnlyList<string> coordIds);
    Task<bool> SaveCoordinateGroupNameAsync(int index, string groupName);
}
