/*
 * Lets a row look up its icon by the type of the way.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

public sealed class BivarsTourObtainExpRouteTypeSpriteHolder : SpriteHolder<BivarsTourObtainExpRouteType>;
