namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Reactions;

/// <summary>Shows who has reacted to a photo.</summary>
[Screen(SubLayerType.AlbumReactionListLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class AlbumReactionListLayer : AbstractReactionUsersLayer;
