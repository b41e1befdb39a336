/*
 * Binds the generic sprite holder to ThemeIconType, for ThemeKindIcon's template field.
 */
namespace Varnel.Ostrel.Shop;

public sealed class ShopThemeTypeSpriteHolder : SpriteHolder<ThemeIconType>;
