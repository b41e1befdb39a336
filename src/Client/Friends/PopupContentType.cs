namespace Varnel.Ostrel.Friends;

/// <summary>The heavy steps that are confirmed first. <see cref="Block"/> hides, <see cref="LockDown"/> blocks.</summary>
public enum PopupContentType { DeleteFriend = 1, Block, LockDown, Report }
