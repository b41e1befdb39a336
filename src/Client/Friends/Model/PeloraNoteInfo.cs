namespace Varnel.Ostrel.Friends;

/// <param name="IsOwner">The player owns the page on which they may be mentioned.</param>
public sealed record PeloraNoteInfo(bool IsOwner);
