namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A tag with its name and the number of friends who carry it.</summary>
public sealed record FriendTagInfo(FriendTagID Tag, ReadOnlyReactiveProperty<string> Name, ReadOnlyReactiveProperty<int> RegistCount);
