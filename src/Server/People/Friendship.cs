namespace Varnel.Ostrel.Server.People;

using System.Text.Json.Serialization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>
/// How its owner stands with another player, whose number is its id. Each side has one, and <see cref="Friendships"/> keeps them in step.
/// </summary>
public sealed class Friendship : Document
{
    public FriendStatus Status { get; set; }

    /// <summary>When the request was made, or accepted.</summary>
    public long Since { get; set; }

    /// <summary>The owner's tag for the friend.</summary>
    public FriendTagID Tag { get; set; }

    /// <summary>What the friend has done for the owner, on the days that still count.</summary>
    public List<Gain> Points { get; set; } = [];

    [JsonIgnore] public long Other => long.Parse(Id);

    public sealed record Gain(DateOnly Day, FriendPointKind Kind, int Amount);
}
