/*
 * Holds the title sprites that ShopTitleHeader looks up by store kind.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;

public sealed class ShopTitleSpriteHolder : SpriteHolder<StoreType>;
