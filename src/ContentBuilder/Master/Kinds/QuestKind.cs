using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>Quests and missions.</summary>
sealed class QuestKind() : TableKind<QuestMstReply>("world/quests.json");
