namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;

/// <summary>A player whom a comment may mention, and when they first wrote in the thread.</summary>
public sealed record MentionUserInfo(LayoutData FriendLayoutData, long CreateTime);
