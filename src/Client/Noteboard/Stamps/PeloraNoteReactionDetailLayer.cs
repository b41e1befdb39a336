namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Reactions;

/// <summary>Shows who has put stamps on a page or comment.</summary>
[Screen(SubLayerType.PeloraNoteReactionDetailLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteReactionDetailLayer : AbstractReactionUsersLayer;
