namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What the player's quests have gained.</summary>
public sealed class QuestService(World world) : Quest.QuestBase
{
    // TODO(Quests): report each gain since the last call once, with its diff
    public override Task<QuestProgressList> Progress(Empty request, ServerCallContext context) =>
        world.Run(context, _ => new QuestProgressList());
}
