namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Server.World;

/// <summary>The likes that a player's room has had.</summary>
public sealed class LikeState : Document
{
    public int Total { get; set; }

    /// <summary>The total when the player last looked.</summary>
    public int Seen { get; set; }

    /// <summary>Those of the last two days.</summary>
    public List<Like> Recent { get; set; } = [];

    public sealed record Like(long From, DateOnly Day);
}
