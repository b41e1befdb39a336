/*
 * Answers questions about the first invitation campaign that is running and carries out the acting
 * player's moves in it. Find gives null when none runs, and Of turns that into a refusal. An
 * invitation belongs to its inviter and names the invitee, so what was sent is read from the
 * player's own documents, while what was received takes a search through everybody's. Nothing is
 * cached: the lists and counts are worked out from the stored invitations at each use. IsAccepted
 * has three states, and null means unanswered.
 */
namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The running invitation campaign, as the acting player takes part in it.</summary>
public sealed class InviteRun(Call call, InviteCampaign campaign, Period period)
{
    static readonly Source source = new("友だち招待");

    public InviteCampaign Campaign => campaign;
    public Period Period => period;

    /// <summary>The player's own of this run, newest first.</summary>
    public IEnumerable<Invitation> Sent =>
        call.All<Invitation>(call.Me).Where(sent => sent.Run == period.Start).OrderByDescending(sent => sent.Id, StringComparer.Ordinal);

    /// <summary>Those that the player has yet to answer, oldest first. Accepting one ends all others.</summary>
    public IEnumerable<Invitation> Waiting => HasAccepted(call.Me) ? [] : To(call.Me)
        .Where(offer => offer.IsAccepted is null && call.Now <= offer.Limit && IsKnown(offer.Owner))
        .OrderBy(offer => offer.Id, StringComparer.Ordinal);

    /// <summary>
    /// Refused and unanswered invitations are in Sent but not counted here. The tiers of Claim are
    /// measured against this number.
    /// </summary>
    int Completed => Sent.Count(sent => sent.IsAccepted == true);

    /// <summary>
    /// The query is lazy, so just the first running campaign gets an object. If several run at
    /// once, the calendar's order decides.
    /// </summary>
    public static InviteRun? Find(Call call) =>
        call.Calendar.Running<InviteCampaign>().Select(run => new InviteRun(call, run.Entry, run.Period)).FirstOrDefault();

    public static InviteRun Of(Call call) => Find(call) ?? throw new Refusal("招待期間が終了しました");

    public InviteStatus Describe()
    {
        // The status is copied from the campaign's content, because the player's own numbers and
        // the Received marks are written into it below. Without the copy they would end up in the
        // shared content.
        var status = new InviteStatus(campaign.Status)
        {
            EndDate = period.End - 1,
            NumberOfComplete = Completed,
            NumberOfInvite = Sent.Count(),
        };
        // Claimed tiers are stored under the start of the period, so a later run begins with none
        // claimed.
        var claimed = call.Get<ClaimedTiers>(call.Me, $"{period.Start}").Ids;
        foreach (var tier in status.Rewards) tier.Received = claimed.Contains(tier.Id);
        return status;
    }

    /// <summary>Whether somebody still plays, and no block lies between them and the player.</summary>
    public bool IsKnown(long other) => !call.Get<AccountState>(other).Withdrawn && !Blocks.Between(call, other);

    /// <summary>Until when somebody can be invited and answer. The town's beginners have always just begun.</summary>
    public long LimitOf(long invitee)
    {
        // A neighbour at or below the beginner level counts from now, so the limit moves along and
        // is always ahead. One above it counts from 0, which puts the limit far in the past and
        // rules out an invitation. A player counts from the account's creation: with a limit of 72
        // hours, an account made at hour 100 can be invited until hour 172.
        var start = Neighbours.CharacterOf(call, invitee) is { } neighbour
            ? neighbour.Level <= campaign.BeginnerLevel ? call.Now : 0
            : call.Get<AccountState>(invitee).CreatedAt;
        return start + campaign.Status.InviteeTimeLimit * Time.Hour;
    }

    /// <summary>
    /// One earlier invitation from this player is enough to prevent another, even if it was refused
    /// or has run out. The limit itself is excluded here, though Waiting still lets an offer be
    /// answered at that very moment.
    /// </summary>
    public bool CanSend(long invitee) =>
        invitee != call.Me && call.Now < LimitOf(invitee) && IsKnown(invitee) && !HasAccepted(invitee)
        && To(invitee).All(offer => offer.Owner != call.Me);

    public void Send(long invitee)
    {
        // Checked again here, since callers needn't have asked CanSend first.
        if (!CanSend(invitee)) throw new Refusal("このプレイヤーには\n招待ボーナスを贈れません。");

        var invitation = call.Edit<Invitation>(call.Me, call.NewId());
        invitation.Invitee = invitee;
        invitation.Run = period.Start;
        invitation.Limit = LimitOf(invitee);
        call.Notify(invitee, NoticeKey.InviteReceive, until: invitation.Limit);
        // A neighbour's answer is put on the agenda, AnswerSeconds from now and under the
        // invitee's id, with the inviter noted in the entry.
        if (Neighbours.IsOne(call, invitee))
            call.Later(call.Now + campaign.AnswerSeconds * Time.Second, new InviteAnswer { Inviter = call.Me }, invitee);
    }

    /// <summary>Answers what the player has gained by it.</summary>
    public List<Reward> Respond(long inviter, bool accepts)
    {
        // Looking in Waiting covers several cases at once: an offer that has run out, was already
        // answered or comes from a blocked or withdrawn inviter is refused, and so is any offer
        // once another was accepted.
        var invitation = Waiting.FirstOrDefault(offer => offer.Owner == inviter) ?? throw new Refusal("この招待は受け取れません。");
        var answer = call.Edit(invitation);
        answer.IsAccepted = accepts;
        // Waiting is evaluated anew after the answer is set. Accepting empties it, so the notice
        // goes. Refusing one of two offers leaves the other, and the notice stays.
        if (!Waiting.Any()) call.Withdraw(call.Me, NoticeKey.InviteReceive);
        if (!accepts) return [];

        // Waiting doesn't look at the run, so an offer from an earlier one can still be accepted.
        // Moving it to the current run makes it count in the inviter's Sent and Completed now.
        answer.Run = period.Start;
        call.Notify(inviter, NoticeKey.InviteClear, until: period.End);
        return call.Give(call.Me, campaign.Bonus, source with { Partner = inviter });
    }

    public List<Reward> Claim(string tierId)
    {
        // An unknown tier and one not yet reached get the same refusal. With NeedNumber 3, two
        // accepted invitations aren't enough.
        var tier = campaign.Status.Rewards.FirstOrDefault(tier => tier.Id == tierId && tier.NeedNumber <= Completed)
            ?? throw new Refusal("この報酬はまだ受け取れません。");
        // Add returns false for an id already in the set, which limits each tier to one payment
        // per run.
        if (!call.Edit<ClaimedTiers>(call.Me, $"{period.Start}").Ids.Add(tierId)) throw new Refusal("この報酬は受け取り済みです。");

        return call.Give(call.Me, tier.Rewards, source);
    }

    /// <summary>Neighbours forget those of earlier runs, so that the town never runs out of beginners.</summary>
    IEnumerable<Invitation> To(long invitee)
    {
        var forgets = Neighbours.IsOne(call, invitee);
        return call.All<Invitation>().Where(offer => offer.Invitee == invitee && (!forgets || offer.Run == period.Start));
    }

    /// <summary>
    /// Looks at offers from all inviters. For a player an acceptance in any earlier run counts too,
    /// for a neighbour just one in this run.
    /// </summary>
    bool HasAccepted(long invitee) => To(invitee).Any(offer => offer.IsAccepted == true);
}
