namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>The medals of the friend ranks.</summary>
public sealed class FriendRankSpriteHolder : SpriteHolder<FriendPointRank>;
