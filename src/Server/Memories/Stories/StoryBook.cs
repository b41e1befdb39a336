namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.World;

/// <summary>The photos that a player's avatars have taken of late, as descriptions. The client shoots them.</summary>
public sealed class StoryBook : Document
{
    public List<Story> List { get; set; } = [];

    /// <summary>The daily photos up to this time have been taken.</summary>
    public long TakenUntil { get; set; }

    /// <summary>How many stories there have ever been.</summary>
    public int Count { get; set; }

    /// <summary>What the photos have said, the last one last.</summary>
    public List<string> Comments { get; set; } = [];

    public DateOnly PickedUpOn { get; set; }

    /// <summary>The poses that have greeted the player, the last one last.</summary>
    public List<string> PickedUpPoses { get; set; } = [];

    public sealed class Story
    {
        /// <summary>Without companion and stall, which hold addresses and are described anew each time.</summary>
        public StoryInfo Info { get; set; } = new();

        public long Companion { get; set; }
        public bool ShowsStall { get; set; }

        /// <summary>The id of its photo in the album, if it has been saved there.</summary>
        public string PhotoId { get; set; } = "";

        /// <summary>It stays, so that the same deed doesn't bring it back.</summary>
        public bool IsRemoved { get; set; }
    }
}
