namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A photo in somebody's album. It belongs to the world, so that its id alone finds it. The id is the time of saving, then a running number.
/// </summary>
public sealed class AlbumPhoto : Document
{
    public long Poster { get; set; }

    /// <summary>The other player in it, or 0.</summary>
    public long Companion { get; set; }

    public string Picture { get; set; } = "";

    /// <summary>The poster's two, then the companion's.</summary>
    public List<Coordinate> Outfits { get; set; } = [];

    public string Comment { get; set; } = "";
    public string Tag { get; set; } = "";
    public bool IsLocked { get; set; }
    public long TakenAt { get; set; }
    public long SavedAt { get; set; }

    /// <summary>One for each player, oldest first.</summary>
    public List<Reaction> Reactions { get; set; } = [];

    public List<long> ReportedBy { get; set; } = [];

    public sealed record Reaction(long By, ReactionType Type, long At);
}
