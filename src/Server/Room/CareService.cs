/*
 * Serves the care of the avatars and the pass's daily refill of energy. TakeV2 checks the item
 * against the present need and the guidance, moves the needs on through Cares, then grows the
 * player and gives the rewards. Cares keeps the needs and their times in CareState; the guidance's
 * progress is in TutorialState.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>The avatars' needs.</summary>
public sealed class CareService(World world) : Care.CareBase
{
    public override Task<InfoReplyV2> InfoV2(Empty request, ServerCallContext context) => world.Run(context, Cares.Describe);

    public override Task<TakeReplyV2> TakeV2(ItemId request, ServerCallContext context) => world.Run(context, call =>
    {
        // Asked before anything changes, because Advance moves both the step and the time that the
        // answer depends on.
        var wanted = Cares.IsWanted(call, request.Id);
        // This also marks the guidance as done, so it can be true only once. When it is false it
        // has changed nothing, and the refusal below leaves no trace.
        var endsGuidance = TryEndGuidance(call, request.Id);
        if (!endsGuidance && !wanted) throw new Refusal("今は気分じゃないみたい");

        if (wanted) Cares.Advance(call);
        // Must follow Advance, which sets the ordinary cooling; the shorter or longer first one
        // replaces it. If the bed wasn't wanted, the need stays and only its time moves.
        if (endsGuidance) Cares.Postpone(call, call.Rules.Of<CareRules>().FirstCooling);
        Memories.Stories.OfCare(call, request.Id);
        call.Count(QuestTask.Care);
        var growth = call.Grow(call.Rules.Of<CareRules>().Exp, refill: true);
        // Described after the changes, so the reply carries the next step and time.
        var care = Cares.Describe(call);
        // Step 0 means that Advance has just finished a cycle: with three needs, the care at step
        // 2 leads back to 0, the one at step 0 to 1. The end of the guidance brings the present at
        // any step.
        var present = endsGuidance || care.NextCareStep == 0 ? call.Rules.Of<CareRules>().Present : [];
        if (endsGuidance) present = [.. call.Rules.Of<CreationRules>().BedtimePresent, .. present];
        return new TakeReplyV2
        {
            CareList = { care.CareList },
            NextCareStep = care.NextCareStep,
            NextCareTime = care.NextCareTime,
            GrowthInfo = growth,
            HiddenRewardList = { call.Give(call.Me, call.Rules.Of<CareRules>().Rewards, Source.Care) },
            VisibleRewardList = { growth.ChangedLevelInfo.Rewards, call.Give(call.Me, present, Source.Care) },
        };
    });

    public override Task<SubscriptionRecoveryEnergyReply> SubscriptionRecoveryEnergy(Empty request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            if (!Cares.CanRecoverEnergy(call)) throw new Refusal("げんきの回復は、\nパスがあるときに１日１回まで行えます。");

            // Once today's date is noted, CanRecoverEnergy refuses until the day changes.
            call.Edit<CareState>(call.Me).RecoveredOn = call.Today;
            return new SubscriptionRecoveryEnergyReply { ChangedEnergyInfo = call.Grow(exp: 0, refill: true).ChangedEnergyInfo };
        });

    /// <summary>The first guidance ends with the bed, whatever the avatars want.</summary>
    static bool TryEndGuidance(Call call, string itemId)
    {
        var done = call.Get<TutorialState>(call.Me).Done;
        // Only between these two flags can the bed end the guidance.
        if (!done.Contains(TutorialFlag.FirstTutorialWater2) || done.Contains(TutorialFlag.FirstTutorialCare)) return false;
        if (!Cares.IsIn(call, ItemType.Bed, itemId)) return false;

        call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.FirstTutorialCare);
        call.Raise(call.Me, Signal.Tutorial);
        return true;
    }
}
