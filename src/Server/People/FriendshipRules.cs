namespace Varnel.Ostrel.Server.People;

/// <param name="Points">What one deed earns both friends.</param>
public sealed record FriendshipRules(IReadOnlyDictionary<FriendPointKind, int> Points);
