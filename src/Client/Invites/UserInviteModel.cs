namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Proto;

/// <summary>
/// The calls of the invitation campaign. One that fails has been shown to the player, changes nothing and answers null or false.
/// </summary>
public sealed class UserInviteModel(string userMycode, INetworkHandler network)
{
    public string UserMycode => userMycode;

    /// <summary>A format whose argument is the player's code. Null before the first status.</summary>
    public string? InviteMessage { get; private set; }
    public string? InviteUrl { get; private set; }

    public Property<int> CurrentCompleteNum { get; } = new(0);

    /// <summary>Sent, and not yet accepted.</summary>
    public Property<int> CurrentInvitingNum { get; } = new(0);

    public async Task<InviteStatus?> GetUserInviteStatusAsync()
    {
        if (await network.TryCallAsync(to => new Invite.InviteClient(to).GetInviteStatusAsync(new Empty())) is not { } status) return null;

        InviteMessage = status.InviteMessage;
        InviteUrl = status.InviteUrl;
        CurrentCompleteNum.Value = status.NumberOfComplete;
        CurrentInvitingNum.Value = status.NumberOfInvite - status.NumberOfComplete;
        return status;
    }

    public Task<CheckPossibleToSendInviteReply?> CheckPossibleToSendInviteAsync(string code) =>
        network.TryCallAsync(to => new Invite.InviteClient(to).CheckPossibleToSendInviteAsync(new() { Mycode = code }));

    public async Task<bool> SendInviteAsync(string code)
    {
        var request = new MycodeRequest { Mycode = code };
        if (await network.TryCallAsync(to => new Invite.InviteClient(to).SendInviteBonusAsync(request)) == null) return false;

        CurrentInvitingNum.Value++;
        return true;
    }

    /// <summary>The caller adds them to the player's items.</summary>
    public async Task<IReadOnlyList<Reward>?> GetInvitationRewardAsync(string rewardId) =>
        (await network.TryCallAsync(to => new Invite.InviteClient(to).GetInvitationRewardAsync(new() { Id = rewardId })))?.Items;
}
