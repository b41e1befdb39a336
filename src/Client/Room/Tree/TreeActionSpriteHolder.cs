namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>The pictures by which lists of visitors mark a watering or a harvest.</summary>
public sealed class TreeActionSpriteHolder : SpriteHolder<TreeActionType>;
