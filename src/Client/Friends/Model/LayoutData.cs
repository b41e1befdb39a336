/*
 * Wraps one server entry, or a divider, as a row for FriendModel. Each constructor fills just the
 * parts its kind of list has; the others stay null or at their defaults, so readers must check
 * Care, Yell, Invite and Note for null. FriendModel tells rows apart by YellId, or without one by
 * player code and VisitTime together.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Block;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>One row of a list of players.</summary>
public sealed class LayoutData
{
    public LayoutData(FriendInfo info, string? treeName, bool tagSelect)
    {
        User = new(info);
        Care = new(info);
        CreateTime = info.CreateTime;
        CurrentTreeName = treeName;
        TagSelect.Value = tagSelect;
    }

    public LayoutData(BlockUserInfo info)
    {
        User = new(info.UserInfo);
        Care = new();
    }

    /// <summary>
    /// RecvLimit is handed over as a stream, not as a number: when it falls from 1 to 0, CanReceive
    /// of this row turns false without a reload.
    /// </summary>
    public LayoutData(ReceiveInfo info, YellModel yells)
    {
        User = new(info.User);
        Yell = new(info, yells.RecvLimit);
    }

    public LayoutData(SendInfo info)
    {
        User = new(info.User, info.LoginTime);
        Yell = new(info);
    }

    /// <summary>
    /// VisitTime is part of the row's key, so two visits by one player at different times both stay
    /// listed.
    /// </summary>
    public LayoutData(VisitorInfo info, bool newBadge)
    {
        User = new(info.UserInfo);
        Care = new(info);
        VisitTime = info.VisitTime;
        NewBadge = newBadge;
    }

    public LayoutData(CommentInfo comment, string ownerCode)
    {
        User = new(comment);
        // User has to be set first, as the ownership test reads its code.
        Note = new(User.MyCode == ownerCode);
    }

    public LayoutData(PageInfo page, string ownerCode)
    {
        User = new(page);
        Note = new(User.MyCode == ownerCode);
    }

    public LayoutData(InviteeInfo info)
    {
        User = new(info);
        Invite = new(info);
    }

    public LayoutData(GetInviterInfo info) => User = new(info);

    /// <summary>
    /// A header has an empty player code, so its visitTime alone keeps it apart from other headers
    /// when FriendModel drops repeated rows.
    /// </summary>
    public LayoutData(LayoutType type, string header, long visitTime)
    {
        Type = type;
        Header = header;
        VisitTime = visitTime;
    }

    public LayoutData(LayoutType type, long receiveLimit)
    {
        Type = type;
        Invite = new(receiveLimit);
    }

    public FriendUserInfo User { get; } = new();
    public CareInfo? Care { get; }
    public YellInfo? Yell { get; }
    public InviteInfo? Invite { get; }
    public PeloraNoteInfo? Note { get; }
    /// <summary>
    /// Constructors that don't set it leave User, the enum's zero value.
    /// </summary>
    public LayoutType Type { get; }

    /// <summary>When the request was made, or accepted.</summary>
    public long CreateTime { get; }

    public long VisitTime { get; }

    /// <summary>The visit came after the list was last opened.</summary>
    public bool NewBadge { get; }

    public string? CurrentTreeName { get; }
    public string Header { get; } = "";

    /// <summary>Marked as carrying the tag that is being edited.</summary>
    public Property<bool> TagSelect { get; } = new(false);
}
