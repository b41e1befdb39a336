namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>One friend's way from a tag to another.</summary>
public sealed record ChangeTagParam(string Mycode, FriendTagID BeforeTag, FriendTagID AfterTag);
