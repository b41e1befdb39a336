/*
 * Gives read-only access to one message about a player who gave a stamp; the second constructor
 * copies a photo's message into the note's type, so the properties have a single shape to read.
 */
namespace Varnel.Ostrel.Reactions;

/// <summary>A player who has given a stamp.</summary>
public sealed class PeloraNoteReactionUserData(Proto.PeloraNote.ReactionUserInfo info)
{
    /// <summary>For photos, whose message has the same fields.</summary>
    public PeloraNoteReactionUserData(Proto.ReactionUserInfo user) : this(new Proto.PeloraNote.ReactionUserInfo
    {
        Mycode = user.Mycode,
        Nickname = user.Nickname,
        Avorin1 = user.Avorin1,
        Avorin2 = user.Avorin2,
        IsMine = user.IsMine,
        BadgeItemId = user.BadgeItemId,
    })
    { }

    public string Mycode => info.Mycode;
    public bool IsMe => info.IsMine;
    public string Nickname => info.Nickname;
    public string BadgeId => info.BadgeItemId;
    /// <summary>
    /// A player without this avatar gives an empty string, not null.
    /// </summary>
    public string ThumbUrl1 => info.Avorin1?.ThumbUrl ?? "";
    public string ThumbUrl2 => info.Avorin2?.ThumbUrl ?? "";
}
