namespace Varnel.Ostrel.Server.People;

/// <param name="Points">What one deed for a friend earns.</param>
public sealed record FriendshipRules(IReadOnlyDictionary<FriendPointKind, int> Points);
