/*
 * Checks the invitation message and the size of the reward rows, then publishes the collected
 * rewards under the invite route.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The invitation campaigns. The first that runs is the one.</summary>
sealed class InviteCampaignKind() : ContentKind<InviteCampaign>("invites/*/campaign.json")
{
    /// <summary>What a tier's row has room for.</summary>
    const int MostRewards = 3;

    protected override IEnumerable<ContentException> Faults(MessageFile<InviteCampaign> file, Sources sources)
    {
        var status = file.Message.Status;
        // With every {0} taken out, no brace may be left. "Use {0}" passes, while "{1}" and the
        // doubled "{{0}}" are refused.
        if (status.InviteMessage.Replace("{0}", "").IndexOfAny(['{', '}']) >= 0)
            yield return file.Fault("invite_message", "braces stand only in {0}, the player's code");
        // The limit holds for each tier by itself, not for the campaign as a whole.
        if (status.Rewards.Any(tier => tier.Rewards.Count > MostRewards))
            yield return file.Fault("rewards", $"a row shows {MostRewards} items at most");
    }

    protected override void Publish(IReadOnlyList<InviteCampaign> entries, Sources sources) => sources.AddToRoute("invite", "友だち招待",
        entries.SelectMany(campaign => campaign.Status.Rewards).SelectMany(tier => tier.Rewards, (_, reward) => reward.ItemId)
            .Where(EventGoods.IsCollected));
}
