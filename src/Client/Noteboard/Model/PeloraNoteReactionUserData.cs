/*
 * Reads a stamp giver's details straight from the wrapped proto message, keeping no copy of its
 * own; a missing picture gives an empty string, not null.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>A player who has given a stamp.</summary>
public sealed class PeloraNoteReactionUserData(Proto.PeloraNote.ReactionUserInfo info)
{
    public string Mycode => info.Mycode;
    public bool IsMe => info.IsMine;
    public string Nickname => info.Nickname;
    public string BadgeId => info.BadgeItemId;
    public string ThumbUrl1 => info.Avorin1?.ThumbUrl ?? "";
    public string ThumbUrl2 => info.Avorin2?.ThumbUrl ?? "";
    public FriendPointRank FriendPointRank => info.FriendPointRank;
}
