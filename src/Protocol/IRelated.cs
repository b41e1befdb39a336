namespace Varnel.Ostrel.Proto;

/// <summary>A message about a player that also tells how the asking one stands to them.</summary>
public interface IRelated
{
    string Mycode { get; }
    bool IsFriend { get; }
    FriendPointRank FriendPointRank { get; }
}

partial class UserInfo : IRelated;

partial class UserInfoMini : IRelated;

partial class ReactionUserInfo : IRelated;
