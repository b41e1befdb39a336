namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>A picture for each task: the hint's large one, or a row's icon.</summary>
public sealed class QuestHintSpriteHolder : SpriteHolder<QuestTask>;
