/*
 * Reports and records how far a player has come in the guidance, and passes dressing, visits and
 * first stories on to other classes. Progress lives in TutorialState: TipReleases adds a tip to
 * MayStart, GetTutorialFlag tells the client, and UpdateTutorialFlagV2 adds it to Done.
 * TipReleases offers no further tip until all in MayStart are also in Done.
 */
namespace Varnel.Ostrel.Server.Tutorial;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Visits;
using Varnel.Ostrel.Server.World;

/// <summary>Leads new players.</summary>
public sealed partial class TutorialService(World world) : Tutorial.TutorialBase
{
    public override Task<TutorialFlagReply> GetTutorialFlag(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var state = call.Get<TutorialState>(call.Me);
        var reply = new TutorialFlagReply { Version = TutorialVersion._137 };
        // Steps not yet done are absent rather than false. A finished tip stays in MayStart, so it
        // appears in both maps.
        foreach (var flag in state.Done) reply.FlagMap[flag.WireName()] = true;
        foreach (var flag in state.MayStart) reply.StartFlagMap[flag.WireName()] = true;
        return reply;
    });

    public override Task<Empty> SelectedTutorialFashionPreset(CoordinateParameter request, ServerCallContext context) =>
        world.Do(context, call => Equipment.Dress(call, request));

    /// <summary>The first visit is for watering; the second shows a fruit that only friends may pick.</summary>
    public override Task<MycodeReply> GetTutorialVisitorMycode(TutorialVisitorMycodeRequest request, ServerCallContext context) =>
        world.Run(context, call => new MycodeReply { Mycode = call.Describe(Hosts.ForGuide(call, withFruit: request.Phase == 2)).Mycode });

    public override Task<Empty> CreateTutorialStories(Empty request, ServerCallContext context) =>
        world.Do(context, call => Memories.Stories.CreateFirst(call));

    public override Task<Empty> UpdateTutorialFlagV2(TutorialFlagRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        // Protobuf enums can carry numbers that have no name, so these are refused before they
        // reach the stored state.
        if (!Enum.IsDefined(request.Flag) || request.Flag == TutorialFlag.Unknwn) throw new Refusal("この操作はできません。");
        // Once FirstTutorialCare is in here, FirstSteps treats no watering as still ahead.
        call.Edit<TutorialState>(call.Me).Done.Add(request.Flag);
    });
}
