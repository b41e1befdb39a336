namespace Varnel.Ostrel.Proto;

/// <summary>A message about a player that also says whether they are a friend of whoever asks. The client's relations follow it.</summary>
public interface IRelated
{
    string Mycode { get; }
    bool IsFriend { get; }
    FriendPointRank FriendPointRank { get; }
}

partial class UserInfo : IRelated;

partial class UserInfoMini : IRelated;

partial class ReactionUserInfo : IRelated;
