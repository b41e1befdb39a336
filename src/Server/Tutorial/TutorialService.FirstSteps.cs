/*
 * Serves what new players choose from, then the guided watering and harvest of the tree. The
 * handlers run inside the world that the class holds, and leave the rules of watering to
 * FirstSteps. GetTutorialTreeInfo can ready the tree before a watering, and TutorialWater then
 * performs it and records the step. Each tree sent from here passes through WithoutSparkles first.
 */
namespace Varnel.Ostrel.Server.Tutorial;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;

// What new players choose from, and the tree of the first guidance.
partial class TutorialService
{
    const int BeforeFirstWatering = 1, BeforeLastWatering = 2;

    public override Task<TutorialFashionPresetReply> GetTutorialFashionPresetV2(Empty request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var rules = call.Rules.Of<CreationRules>();
            var reply = new TutorialFashionPresetReply
            {
                PresetList1 = { rules.First.Select(Describe) },
                PresetList2 = { rules.Second.Select(Describe) },
            };
            // The perfumes are read from the finished preset lists, so both must be filled before
            // this. A perfume shared by several looks is offered once.
            reply.PerfumeList.Add(reply.PresetList1.Concat(reply.PresetList2).Select(preset => preset.Coord.PerfumeId).Distinct().Order());
            return reply;

            TutorialFashionPresetItem Describe(CreationRules.Preset preset) =>
                new() { Coord = call.Content.Look(preset.Look), PresetImage = call.Content.Address(preset.Picture) };
        });

    /// <summary>
    /// FirstSteps.GiveChoices takes the furniture it hands out from these same rooms.
    /// </summary>
    public override Task<TutorialPotPresetReply> GetTutorialPotPreset(Empty request, ServerCallContext context) => world.Run(
        context, call => new TutorialPotPresetReply { PresetList = { call.Rules.Of<CreationRules>().Rooms.Select(call.Content.Room) } });

    public override Task<TreeInfoReply> GetTutorialTreeInfo(TutorialTreeInfoRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // Asking for the tree changes it in these two states; any other state only describes
            // it. If 10 waterings were needed, the tree would stand at 7 before the first and at 9
            // before the last. Once the step is done, PrepareTree leaves the tree alone.
            if (request.State == BeforeFirstWatering) FirstSteps.PrepareTree(call, TutorialFlag.FirstTutorialWater);
            if (request.State == BeforeLastWatering) FirstSteps.PrepareTree(call, TutorialFlag.FirstTutorialWater2);
            return new TreeInfoReply { TreeInfo = WithoutSparkles(Trees.Describe(call, call.Me)) };
        });

    public override Task<TreeActionReply> TutorialWater(TutorialWaterRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // The owner must suit the flag: the own tree takes the two flags that FirstSteps
            // lists, another's only FirstTutorialWaterOthers. Otherwise the call is refused.
            var reply = FirstSteps.Water(call, Players.Find(call, request.TreeActionRequest?.Mycode?.Mycode ?? ""), request.Flag);
            WithoutSparkles(reply.TreeInfo);
            return reply;
        });

    public override Task<TreeActionReply> TutorialHarvest(TreeActionRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // Unlike watering, a harvest takes no flag and marks no step as done here.
            var reply = Trees.Harvest(call, Players.Find(call, request.Mycode?.Mycode ?? ""));
            WithoutSparkles(reply.TreeInfo);
            return reply;
        });

    /// <summary>The guidance can't collect what neighbours have left, so that waits for the own room.</summary>
    static TreeInfo WithoutSparkles(TreeInfo tree)
    {
        // This alters the message it is given, so callers may ignore the result.
        tree.ExistsReward = false;
        return tree;
    }
}
