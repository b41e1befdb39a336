namespace Varnel.Ostrel.Memories;

/// <summary>The album's lists.</summary>
public enum AlbumMainCategory
{
    Unknown,

    /// <summary>The photos of the player and their friends.</summary>
    Main,

    /// <summary>No list, but the tab that holds the four browsing ones.</summary>
    Search,

    /// <summary>Others' photos that show the player's avatars.</summary>
    MyPelorin,

    /// <summary>The player's own album.</summary>
    Edit,

    /// <summary>Another player's album.</summary>
    Other,

    Trend,
    Latest,
    Random,
    PickUp,
}
