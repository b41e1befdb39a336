namespace Varnel.Ostrel.Friends;

/// <summary>The entries of a profile's menu. <see cref="Block"/> hides, <see cref="LockDown"/> blocks.</summary>
public enum ProfileOption { FriendPoint, FriendTag, FriendDelete, Block, Unblock, LockDown, UnlockDown, Report, EditProfile, ReceivedLike }
