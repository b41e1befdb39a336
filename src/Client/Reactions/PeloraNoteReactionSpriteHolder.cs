namespace Varnel.Ostrel.Reactions;

using Varnel.Ostrel.Proto;

/// <summary>The stamps' pictures.</summary>
public sealed class PeloraNoteReactionSpriteHolder : SpriteHolder<ReactionType>;
