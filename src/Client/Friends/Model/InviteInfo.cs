namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Until when an invitation's bonus can be received, and whether it has been.</summary>
public sealed record InviteInfo(long ReceiveLimit, bool HasReceived = false)
{
    public InviteInfo(InviteeInfo info) : this(info.ReceiveLimit, info.IsReceived) { }
}
